namespace Quillon.Graphs;

/// <summary>Fires when there is a value, of whatever type, or when there is none.</summary>
public sealed class FSMTransitionCheckExists(FiniteStateMachine fsm, DynamicIdentifier transitionId, FSMTransitionCheckExists.JSONCtorArgs args) : FSMTransitionCheck<FSMTransitionCheckExists.JSONCtorArgs>(fsm, transitionId, args)
{
    public static FSMTransitionCheckExists ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier transitionId, string jsonCtorArgs) => new(fsm, transitionId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    protected override bool Holds(IDynamicStorage storage) => storage.HasValue(StorageKey) != Args.Invert;

    public sealed class JSONCtorArgs : StoredValueArgs
    {
        public bool Invert;
    }
}
