using System.Reflection;

namespace Quillon;

/// <summary>
/// A state machine whose states are the members of an enumeration. Its owner supplies handlers by name, of any access, inherited ones included:
/// <c>Enter_Running</c>, <c>Update_Running</c>, <c>LateUpdate_Running</c>, <c>Exit_Running</c>. Each may be missing.
/// </summary>
public sealed class StateMachine<T> where T : struct, Enum
{
    private static readonly Dictionary<Type, Dictionary<string, MethodInfo>> s_methods = [];

    private readonly Dictionary<T, StateInfo> m_states = [];
    private readonly Dictionary<(string Name, T State), Delegate?> m_extendedMethods = [];
    private readonly object m_stateObject;
    private T m_state;
    private T m_pendingState;
    private T m_previousState;
    private object? m_pendingStateData;
    private bool m_retriggerIfSame;
    private bool m_started;
    private float m_timeInState;

    public StateMachine(object stateObject)
    {
        m_stateObject = stateObject;
        Dictionary<string, MethodInfo> methods = MethodsOf(stateObject.GetType());
        foreach (T state in Enum.GetValues<T>())
        {
            m_states.Add(state, new StateInfo(stateObject, methods, state.ToString()));
        }
    }

    public bool HasPendingState => !Same(m_state, m_pendingState);

    public T GetPendingState => m_pendingState;

    public T getState => m_state;

    public T getPreviousState => m_previousState;

    /// <summary>Seconds since the current state was entered.</summary>
    public float getTimeInState => m_timeInState;

    /// <summary>Asks for a state; <see cref="UpdateStateChanges"/> enters it.</summary>
    public void SetState(T newState, bool retriggerIfSame = false, object? data = null) =>
        (m_pendingState, m_retriggerIfSame, m_pendingStateData) = (newState, retriggerIfSame, data);

    /// <summary>Leaves the current state and enters the one asked for. While the game stands still only a forced change is made.</summary>
    public void UpdateStateChanges(bool forceStateChange = false)
    {
        if ((TimeScaler.Game == 0 && !forceStateChange) || (m_started && !m_retriggerIfSame && !HasPendingState))
        {
            return;
        }
        if (m_started)
        {
            m_states[m_state].Exit?.Invoke();
        }
        (m_timeInState, m_retriggerIfSame) = (0, false);
        (m_previousState, m_state) = (m_state, m_pendingState);
        m_started = true;
        m_states[m_state].Enter?.Invoke(m_pendingStateData);
    }

    /// <summary>Advances the current state by so many seconds.</summary>
    public void Update(float deltaTime)
    {
        if (TimeScaler.Game != 0)
        {
            m_timeInState += deltaTime;
            m_states[m_state].Update?.Invoke(deltaTime);
        }
    }

    public void LateUpdate()
    {
        if (TimeScaler.Game != 0)
        {
            m_states[m_state].LateUpdate?.Invoke();
        }
    }

    /// <summary>Asks the owner a question whose answer depends on the state: "IsOpen" is answered by <c>IsOpen_Running</c>. Without that method the answer is not valid.</summary>
    public TResult? CallExtendedMethod<TResult>(string name, out bool validResult)
    {
        if (!m_extendedMethods.TryGetValue((name, m_state), out Delegate? method))
        {
            method = MethodsOf(m_stateObject.GetType()).GetValueOrDefault($"{name}_{m_state}")?.CreateDelegate<Func<TResult>>(m_stateObject);
            m_extendedMethods.Add((name, m_state), method);
        }
        validResult = method is Func<TResult>;
        return method is Func<TResult> ask ? ask() : default;
    }

    /// <summary>Goes back to the beginning; no handler is called.</summary>
    public void Reset()
    {
        (m_state, m_pendingState, m_previousState, m_pendingStateData) = (default, default, default, null);
        (m_started, m_retriggerIfSame, m_timeInState) = (false, false, 0);
    }

    private static bool Same(T a, T b) => EqualityComparer<T>.Default.Equals(a, b);

    private static Dictionary<string, MethodInfo> MethodsOf(Type type)
    {
        if (!s_methods.TryGetValue(type, out Dictionary<string, MethodInfo>? methods))
        {
            s_methods[type] = methods = [];
            for (Type? t = type; t is not null && t != typeof(Component) && t != typeof(object); t = t.BaseType)
            {
                foreach (MethodInfo method in t.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                {
                    if (method.Name.Contains('_', StringComparison.Ordinal))
                    {
                        methods.TryAdd(method.Name, method);
                    }
                }
            }
        }
        return methods;
    }

    /// <summary>The handlers of one state, bound to the machine's owner.</summary>
    private sealed class StateInfo(object owner, Dictionary<string, MethodInfo> methods, string state)
    {
        public Action<object?>? Enter { get; } = Bind<object?>(owner, methods.GetValueOrDefault("Enter_" + state));

        public Action<float>? Update { get; } = Bind<float>(owner, methods.GetValueOrDefault("Update_" + state));

        public Action? LateUpdate { get; } = methods.GetValueOrDefault("LateUpdate_" + state)?.CreateDelegate<Action>(owner);

        public Action? Exit { get; } = methods.GetValueOrDefault("Exit_" + state)?.CreateDelegate<Action>(owner);

        /// <summary>A handler may leave out its parameter.</summary>
        private static Action<TArgument>? Bind<TArgument>(object owner, MethodInfo? method)
        {
            if (method is null)
            {
                return null;
            }
            if (method.GetParameters().Length > 0)
            {
                return method.CreateDelegate<Action<TArgument>>(owner);
            }
            Action plain = method.CreateDelegate<Action>(owner);
            return _ => plain();
        }
    }
}
