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

    public static void GenerateEvent(string eventName)
    {
        foreach (Listener listener in ListenersOf(eventName))
        {
            if (listener.Hears(0))
            {
                listener.Guard(eventName, static l => ((Action)l.Handler)());
            }
        }
    }

    public static void GenerateEvent<T>(string eventName, T parameter)
    {
        foreach (Listener listener in ListenersOf(eventName))
        {
            if (listener.Hears(1))
            {
                listener.Guard(eventName, l => Call(l, parameter));
            }
        }
    }

    /// <summary>Raises an event with any number of arguments.</summary>
    public static void GenerateEvent(string eventName, params object?[] parameters)
    {
        foreach (Listener listener in ListenersOf(eventName))
        {
            if (listener.Hears(parameters.Length))
            {
                listener.Guard(eventName, l => l.Handler.DynamicInvoke(parameters));
            }
        }
    }

    private static Listener[] ListenersOf(string eventName) => s_events.GetValueOrDefault(eventName, []);

    private static void Call<T>(Listener listener, T parameter)
    {
        if (listener.Handler is Action<T> exact)
        {
            exact(parameter);
        }
        else
        {
            listener.Handler.DynamicInvoke(parameter);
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

        /// <summary>A handler that fails is logged, so that the others still hear the event.</summary>
        public void Guard(string eventName, Action<Listener> call)
        {
            try
            {
                call(this);
            }
            catch (Exception failure)
            {
                QXOutput.LogException(failure is TargetInvocationException { InnerException: { } inner } ? inner : failure, Target, $"Event_{eventName}");
            }
        }
    }
}
