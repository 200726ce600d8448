using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quillon;

/// <summary>
/// The game-wide bus of named events. A listener hears the event "OnEnterRunning" through its method <c>Event_OnEnterRunning</c>,
/// of any access, though not through one that only a base class can see; it takes as many parameters as the event has arguments.
/// </summary>
public static class QXEventDispatch
{
    private static readonly Dictionary<string, Interest> s_events = [];

    /// <summary>Who hears an event first.</summary>
    public enum Priority { Highest, High, Normal, Low, Lowest }

    public static void RegisterInterest(string eventName, object interestedObject, Priority priority = Priority.Normal)
    {
        if (!s_events.TryGetValue(eventName, out Interest? interest))
        {
            s_events[eventName] = interest = new Interest();
        }
        Listener[] listeners = interest.Listeners;
        if (interest.IndexOf(interestedObject) >= 0)
        {
            return;
        }
        MethodInfo? handler = interestedObject.GetType().GetMethod("Event_" + eventName, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
        if (handler is null)
        {
            QXOutput.LogWarning($"{interestedObject.GetType().Name} listens to '{eventName}' but has no method Event_{eventName}", interestedObject);
            return;
        }
        priority = interest.Left?.TryGetValue(interestedObject, out object? before) == true ? (Priority)before : priority;
        int place = Array.FindIndex(listeners, listener => listener.Priority > priority);
        place = place < 0 ? listeners.Length : place;
        interest.Listeners = [.. listeners[..place], new Listener(interestedObject, handler, priority), .. listeners[place..]];
    }

    public static void UnregisterInterest(string eventName, object uninterestedObject)
    {
        if (s_events.TryGetValue(eventName, out Interest? interest))
        {
            Leave(interest, uninterestedObject);
        }
    }

    public static void UnregisterAllInterests(object uninterestedObject)
    {
        foreach (Interest interest in s_events.Values)
        {
            Leave(interest, uninterestedObject);
        }
    }

    public static void GenerateEvent(string eventName) => Raise(eventName, 0, 0, static (handler, _) => ((Action)handler)());

    public static void GenerateEvent<T>(string eventName, T parameter) => Raise(eventName, 1, parameter, static (handler, p) =>
    {
        if (handler is Action<T> exact)
        {
            exact(p);
        }
        else
        {
            handler.DynamicInvoke(p);
        }
    });

    public static void GenerateEvent<T1, T2>(string eventName, T1 parameter1, T2 parameter2) => Raise(eventName, 2, (parameter1, parameter2), static (handler, p) =>
    {
        if (handler is Action<T1, T2> exact)
        {
            exact(p.parameter1, p.parameter2);
        }
        else
        {
            handler.DynamicInvoke(p.parameter1, p.parameter2);
        }
    });

    public static void GenerateEvent<T1, T2, T3>(string eventName, T1 parameter1, T2 parameter2, T3 parameter3) =>
        Raise(eventName, 3, (parameter1, parameter2, parameter3), static (handler, p) =>
        {
            if (handler is Action<T1, T2, T3> exact)
            {
                exact(p.parameter1, p.parameter2, p.parameter3);
            }
            else
            {
                handler.DynamicInvoke(p.parameter1, p.parameter2, p.parameter3);
            }
        });

    /// <summary>Raises an event with any number of arguments; null means none.</summary>
    public static void GenerateEvent(string eventName, object?[]? parameters) =>
        Raise(eventName, parameters?.Length ?? 0, parameters, static (handler, p) => handler.DynamicInvoke(p));

    private static void Leave(Interest interest, object uninterestedObject)
    {
        int place = interest.IndexOf(uninterestedObject);
        if (place >= 0)
        {
            (interest.Left ??= []).AddOrUpdate(uninterestedObject, interest.Listeners[place].Priority);
            interest.Listeners = [.. interest.Listeners[..place], .. interest.Listeners[(place + 1)..]];
        }
    }

    /// <summary>Calls every handler that takes so many arguments. One that fails is logged, so that the others still hear the event.</summary>
    private static void Raise<T>(string eventName, int count, T parameters, Action<Delegate, T> call)
    {
        if (!s_events.TryGetValue(eventName, out Interest? interest))
        {
            return;
        }
        interest.Left = null;
        foreach (Listener listener in interest.Listeners)
        {
            if (!listener.Hears(count))
            {
                continue;
            }
            try
            {
                call(listener.Handler, parameters);
            }
            catch (Exception failure)
            {
                QXOutput.LogException(failure is TargetInvocationException { InnerException: { } inner } ? inner : failure, listener.Target, $"Event_{eventName}");
            }
        }
    }

    /// <summary>Who listens to one event.</summary>
    private sealed class Interest
    {
        /// <summary>In the order in which they hear it. A change makes a new list, so that an event under way still reaches all.</summary>
        public Listener[] Listeners { get; set; } = [];

        /// <summary>The priorities of those who left since the event came last: who is back before the next time keeps its own.</summary>
        public ConditionalWeakTable<object, object>? Left { get; set; }

        public int IndexOf(object target)
        {
            int place = Listeners.Length - 1;
            while (place >= 0 && !ReferenceEquals(Listeners[place].Target, target))
            {
                place--;
            }
            return place;
        }
    }

    /// <summary>One listener of one event, with its handler bound.</summary>
    private sealed class Listener(object target, MethodInfo handler, Priority priority)
    {
        private readonly int m_parameterCount = handler.GetParameters().Length;

        public object Target { get; } = target;

        public Priority Priority { get; } = priority;

        public Delegate Handler { get; } = handler.CreateDelegate(
            System.Linq.Expressions.Expression.GetActionType([.. handler.GetParameters().Select(parameter => parameter.ParameterType)]), target);

        public bool Hears(int arguments) => m_parameterCount == arguments && EngineObject.IsAlive(Target);
    }
}
