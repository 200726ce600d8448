using System.Reflection;

namespace Quillon;

/// <summary>
/// A state machine whose states are the members of an enumeration. Its owner supplies handlers by name, of any access, inherited ones included:
/// <c>Enter_Running</c>, <c>Update_Running</c>, <c>LateUpdate_Running</c>, <c>Exit_Running</c>, <c>Export_Running</c>, <c>Import_Running</c>.
/// Each may be missing, and each may leave out its parameter.
/// </summary>
public sealed partial class StateMachine<T> where T : struct, Enum
{
    private readonly Dictionary<T, StateInfo> m_states = [];
    private readonly object m_stateclass;
    private readonly object?[] m_parameterList = new object?[1];
    private StateData m_stateData = new();

    /// <summary>Takes turns with the other one at each reset: a change that is under way then ends in what was given up.</summary>
    private StateData m_resetData = new();

    /// <summary>Until a state was entered there is none to leave.</summary>
    private bool m_firstUpdate = true;

    public StateMachine(object stateObject)
    {
        m_stateclass = stateObject;
        foreach (Handlers handlers in Handlers.Of(stateObject.GetType()))
        {
            m_states.Add(handlers.State, new StateInfo(handlers, stateObject));
        }
    }

    public bool HasPendingState => !Same(m_stateData.State, m_stateData.PendingState);

    public T GetPendingState => m_stateData.PendingState;

    public T getState => m_stateData.State;

    public T getPreviousState => m_stateData.PreviousState;

    /// <summary>Seconds since the current state was entered.</summary>
    public float getTimeInState => m_stateData.TimeInState;

    /// <summary>Asks for a state; <see cref="UpdateStateChanges"/> enters it.</summary>
    public void SetState(T newState, bool retriggerIfSame = false, object? data = null) =>
        (m_stateData.PendingState, m_stateData.RetriggerIfSame, m_stateData.PendingStateData) = (newState, retriggerIfSame, data);

    /// <summary>Leaves the current state and enters the one asked for. While the game stands still only a forced change is made.</summary>
    public void UpdateStateChanges(bool forceStateChange = false)
    {
        StateData data = m_stateData;
        if ((TimeScaler.Game == 0 && !forceStateChange) || (data.StateStarted && !data.RetriggerIfSame && !HasPendingState))
        {
            return;
        }
        if (!m_firstUpdate)
        {
            m_states[data.State].Exit?.Invoke(null);
        }
        (data.TimeInState, data.RetriggerIfSame) = (0, false);
        (data.PreviousState, data.State) = (data.State, data.PendingState);
        m_states[data.State].Enter?.Invoke(data.PendingStateData);
        (data.StateStarted, m_firstUpdate) = (true, false);
    }

    /// <summary>Advances the current state by so many seconds, or by the frame's.</summary>
    public void Update(float? deltaTime = null)
    {
        if (TimeScaler.Game != 0)
        {
            float delta = deltaTime ?? Engine.Time.Delta;
            m_stateData.TimeInState += delta;
            m_states[m_stateData.State].Update?.Invoke(delta);
        }
    }

    public void LateUpdate()
    {
        if (TimeScaler.Game != 0)
        {
            m_states[m_stateData.State].LateUpdate?.Invoke();
        }
    }

    /// <summary>Goes back to the beginning; no handler is called.</summary>
    public void Reset()
    {
        (m_stateData, m_resetData, m_firstUpdate) = (m_resetData, m_stateData, true);
        m_stateData.Clear();
    }

    /// <summary>Makes a call known that each state may answer in its own way: "IsOpen" is answered by <c>IsOpen_Running</c>. All machines of an owner's class know it then.</summary>
    public void RegisterExtendedMethod(string name)
    {
        foreach (StateInfo state in m_states.Values)
        {
            state.Handlers.RegisterExtended(name, m_stateclass.GetType());
        }
    }

    /// <summary>Calls the current state's method of this name, if it has one.</summary>
    public void CallExtendedMethod(string name, object? parameter = null) => Call(ExtendedMethod(name), parameter);

    /// <summary>The answer of the current state; it is valid if the state has such a method.</summary>
    public TResult? CallExtendedMethod<TResult>(string name, out bool validResult, object? parameter = null)
    {
        MethodInfo? method = ExtendedMethod(name);
        validResult = method is not null;
        return validResult ? (TResult?)Call(method, parameter) : default;
    }

    /// <summary>What <see cref="ImportState"/> needs to go on from here, together with what the current state's export handler gives.</summary>
    public StateData ExportState()
    {
        StateData exported = m_stateData.Clone();
        exported.Payload = Call(m_states[exported.State].Handlers.Export, null);
        return exported;
    }

    /// <summary>Takes over an exported state without entering it; its import handler gets back what its export handler gave.</summary>
    public void ImportState(StateData data)
    {
        m_stateData = data.Clone();
        Call(m_states[data.State].Handlers.Import, data.Payload);
    }

    private static bool Same(T a, T b) => EqualityComparer<T>.Default.Equals(a, b);

    private MethodInfo? ExtendedMethod(string name) => m_states[m_stateData.State].Handlers.Extended.GetValueOrDefault(name);

    private object? Call(MethodInfo? method, object? parameter)
    {
        if (method is null)
        {
            return null;
        }
        m_parameterList[0] = parameter;
        return method.Invoke(m_stateclass, BindingFlags.DoNotWrapExceptions, null, method.GetParameters().Length > 0 ? m_parameterList : null, null);
    }

    /// <summary>Where a machine stands.</summary>
    public sealed class StateData
    {
        public T State { get; internal set; }

        public T PendingState { get; internal set; }

        public T PreviousState { get; internal set; }

        public float TimeInState { get; internal set; }

        internal bool RetriggerIfSame { get; set; }

        internal bool StateStarted { get; set; }

        internal object? PendingStateData { get; set; }

        /// <summary>What the state's export handler gave.</summary>
        internal object? Payload { get; set; }

        internal void Clear()
        {
            (State, PendingState, PreviousState, TimeInState) = (default, default, default, 0);
            (RetriggerIfSame, StateStarted, PendingStateData, Payload) = (false, false, null, null);
        }

        internal StateData Clone()
        {
            var clone = (StateData)MemberwiseClone();
            (clone.PendingStateData, clone.Payload) = (null, null);
            return clone;
        }
    }
}
