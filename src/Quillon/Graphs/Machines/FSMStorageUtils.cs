namespace Quillon.Graphs;

/// <summary>What users remember of machines.</summary>
public static class FSMStorageUtils
{
    private static readonly GraphHistory<FSMStateChangeAction> s_history = new("stateHistory");

    /// <summary>Lets a user remember so many steps from now on, until its storage is cleared.</summary>
    public static IDynamicStorage InitFSMHistory(IDynamicStorage storage, int maxCount) => s_history.Init(storage, maxCount);

    public static int StateHistoryMaxCount(IDynamicStorage storage) => s_history.MaxCount(storage);

    /// <summary>The steps through a machine, the oldest first; null for somebody who remembers none.</summary>
    public static IReadOnlyCollection<FSMStateChangeAction>? GetStateHistory(FiniteStateMachine fsm, IDynamicStorage storage) => s_history.Get(fsm, storage);

    public static void AddStateToHistory(FiniteStateMachine fsm, IDynamicStorage storage, FSMStateChangeAction action) => s_history.Add(fsm, storage, action);

    public static void ClearStateHistory(IDynamicStorage storage) => s_history.Clear(storage);

    public static IFSMState? GetActiveState(FiniteStateMachine fsm, IDynamicStorage storage) => storage.GetValue(fsm.ActiveStateKey);

    public static void SetActiveState(FiniteStateMachine fsm, IDynamicStorage storage, FSMStateChangeAction action)
    {
        storage.SetValue(fsm.ActiveStateKey, action.ToState);
        AddStateToHistory(fsm, storage, action);
    }

    public static void RemoveActiveState(FiniteStateMachine fsm, IDynamicStorage storage, FSMStateChangeAction action)
    {
        storage.RemoveValue(fsm.ActiveStateKey);
        using var removal = FSMStateChangeAction.Create(FSMActionReason.RemoveActiveState, parentAction: action);
        AddStateToHistory(fsm, storage, removal);
    }
}
