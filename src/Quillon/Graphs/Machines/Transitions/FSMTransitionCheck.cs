/*
 * Joins a storage key to a condition: each update asks Holds, which subclasses supply, about the
 * user's storage. The arguments are written back as they were read.
 */
namespace Quillon.Graphs;

/// <summary>Fires while something holds of a value in the user's storage.</summary>
public abstract class FSMTransitionCheck<TArgs>(FiniteStateMachine fsm, DynamicIdentifier transitionId, TArgs args) : FSMTransition(fsm, transitionId) where TArgs : StoredValueArgs
{
    public DynamicStorageKey StorageKey { get; } = args.Key;

    protected TArgs Args => args;

    public override string SerialiseRuntimeToJSON() => PlainJson.Write(args);

    protected override bool DoUpdate(IGraphUser user, GraphUpdateContext context) => Holds(user.Storage);

    protected abstract bool Holds(IDynamicStorage storage);
}
