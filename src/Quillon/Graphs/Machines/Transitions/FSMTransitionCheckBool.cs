/*
 * Compares a stored flag with the wanted value on each update, and can remove the flag when the
 * transition fires or when its state is left. Removing on fire makes the flag a one-time signal;
 * removing on leave clears it whichever way the user went.
 */
namespace Quillon.Graphs;

/// <summary>Fires by a flag, which it may take away.</summary>
public sealed class FSMTransitionCheckBool(FiniteStateMachine fsm, DynamicIdentifier transitionId, FSMTransitionCheckBool.JSONCtorArgs args) : FSMTransitionCheck<FSMTransitionCheckBool.JSONCtorArgs>(fsm, transitionId, args)
{
    /// <summary>
    /// Letter case is ignored, but an unknown name throws as soon as the transition is built.
    /// </summary>
    private readonly Comparison m_compare = Enum.Parse<Comparison>(args.Compare, ignoreCase: true);

    public enum Comparison { TrueCausesTransition, FalseCausesTransition }

    public static FSMTransitionCheckBool ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier transitionId, string jsonCtorArgs) => new(fsm, transitionId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    /// <summary>
    /// With OnlyIfExists, a key that holds no bool keeps the transition from firing, even when
    /// false is what is waited for.
    /// </summary>
    protected override bool Holds(IDynamicStorage storage) =>
        (!Args.OnlyIfExists || storage.HasValue<bool>(StorageKey)) && storage.GetValueOnly<bool>(StorageKey) == (m_compare == Comparison.TrueCausesTransition);

    protected override void DoOnFire(IGraphUser user, GraphUpdateContext context, FSMStateChangeAction action) => Remove(user, Args.RemoveValueOnFire);

    protected override void DoOnLeave(IGraphUser user, FSMStateChangeAction? action) => Remove(user, Args.RemoveValueOnLeave);

    private void Remove(IGraphUser user, bool isWanted)
    {
        if (isWanted)
        {
            user.Storage.RemoveValue(StorageKey);
        }
    }

    public sealed class JSONCtorArgs : StoredValueArgs
    {
        public string Compare = nameof(Comparison.TrueCausesTransition);
        public bool RemoveValueOnLeave;
        public bool OnlyIfExists;
        public bool RemoveValueOnFire;
    }
}
