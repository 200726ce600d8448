using System.Reflection;

namespace Quillon;

/// <summary>
/// The game-wide bus of named events. A listener hears the event "OnEnterRunning" through its method <c>Event_OnEnterRunning</c>,
/// of any access; it takes as many parameters as the event has arguments.
/// </summary>
public static class QXEventDispatch
{
    private static readonly Dictionary<string, Listener[]> s_events = [];

    /// <summary>Who hears an event first.</summary>
    public enum Priority { Highest, High, Normal, Low, Lowest }

    public static void RegisterInterest(string eventName, object interestedObject, Priority priority = Priority.Normal)
    {
        Listener[] listeners = s_events.GetValueOrDefault(eventName, []);
        if (Array.Exists(listeners, listener => ReferenceEquals(listener.Target, interestedObject)))
        {
            return;
        }
        MethodInfo? handler = FindHandler(interestedObject.GetType(), "Event_" + eventName);
        if (handler is null)
        {
            QXOutput.LogWarning($"{interestedObject.GetType().Name} listens to '{eventName}' but has no method Event_{eventName}", interestedObject);
            return;
        }
        int place = Array.FindIndex(listeners, listener => listener.Priority > priority);
        place = place < 0 ? listeners.Length : place;
        s_events[eventName] = [.. listeners[..place], new Listener(interestedObject, handler, priority), .. listeners[place..]];
    }

    public static void UnregisterInterest(string eventName, object uninterestedObject)
    {
        if (s_events.TryGetValue(eventName, out Listener[]? listeners))
        {
            s_events[eventName] = Array.FindAll(listeners, listener => !ReferenceEquals(listener.Target, uninterestedObject));
        }
    }

    public static void UnregisterAllInterests(object uninterestedObject)
    {
        foreach (string eventName in s_events.Keys.ToArray())
        {
            UnregisterInterest(eventName, uninterestedObject);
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

    /// <summary>Calls every handler that takes so many arguments. One that fails is logged, so that the others still hear the event.</summary>
    private static void Raise<T>(string eventName, int count, T parameters, Action<Delegate, T> call)
    {
        foreach (Listener listener in s_events.GetValueOrDefault(eventName, []))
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

    private static MethodInfo? FindHandler(Type type, string name)
    {
        for (Type? t = type; t is not null; t = t.BaseType)
        {
            if (t.GetMethod(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly) is { } found)
            {
                return found;
            }
        }
        return null;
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
