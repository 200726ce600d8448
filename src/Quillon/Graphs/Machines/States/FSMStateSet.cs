namespace Quillon.Graphs;

/// <summary>Sets a value in the user's storage when it is entered.</summary>
public abstract class FSMStateSet<T>(FiniteStateMachine fsm, DynamicIdentifier stateId, FSMStateSet<T>.JSONCtorArgs args) : FSMState(fsm, stateId)
{
    private readonly DynamicStorageKey<T> m_storageKey = args.Key;

    protected JSONCtorArgs Args => args;

    protected override void DoOnEnter(IGraphUser user, FSMStateChangeAction? action) => user.Storage.SetValue(m_storageKey, ValueFor(user.Storage, m_storageKey));

    protected virtual T ValueFor(IDynamicStorage storage, DynamicStorageKey<T> key) => args.Value;

    public class JSONCtorArgs : StoredValueArgs
    {
        public T Value = default!;

        /// <summary>For numbers: 0 sets, 1 adds, 2 multiplies.</summary>
        public int Operation;
    }
}
