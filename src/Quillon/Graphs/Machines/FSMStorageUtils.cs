namespace Quillon.Graphs;

/// <summary>What users remember of machines.</summary>
public static class FSMStorageUtils
{
    public static GraphHistory<FSMStateChangeAction> History { get; } = new("stateHistory");

    public static IFSMState? GetActiveState(FiniteStateMachine fsm, IDynamicStorage storage) => storage.GetValue(fsm.ActiveStateKey);

    public static void SetActiveState(FiniteStateMachine fsm, IDynamicStorage storage, FSMStateChangeAction action)
    {
        storage.SetValue(fsm.ActiveStateKey, action.ToState);
        History.Add(fsm, storage, action);
    }

    public static void RemoveActiveState(FiniteStateMachine fsm, IDynamicStorage storage, FSMStateChangeAction action)
    {
        storage.RemoveValue(fsm.ActiveStateKey);
        using var removal = FSMStateChangeAction.Create(FSMActionReason.RemoveActiveState, parentAction: action);
        History.Add(fsm, storage, removal);
    }
}
