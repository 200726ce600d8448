namespace Quillon.Graphs;

/// <summary>Runs a machine for the same user.</summary>
public sealed class BTNodeSubFSM(DynamicIdentifier btId, DynamicIdentifier id, BTNodeSubFSM.JSONCtorArgs args, IBTNode? parent = null, IBTSelector? selector = null) : BTNode(btId, id, parent, selector)
{
    private readonly SubGraph<FiniteStateMachine, IFSMState> m_sub = new(FSMManager.GetManager(), args.SubFSMName, args.DefaultState, static (machine, name) => machine.States.GetValueOrDefault(name));

    public FiniteStateMachine? SubFSM => m_sub.Graph;

    public static new BTNodeSubFSM ConstructInstance(BehaviourTree bt, DynamicIdentifier id, IBTNode? parent, IBTSelector? selector, string jsonCtorArgs) =>
        new(bt.Id, id, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs), parent, selector);

    /// <summary>A machine that has finished need not run any more.</summary>
    protected override bool DoCanBeActive(IGraphUser user) => SubFSM is { } machine
        && (args.CanBeActiveWhenFinished || machine.GetActiveState(user) is not { } state || !state.HasFinished(user) || (args.HasFinishedOnEndStateOnly && !state.IsEndState()));

    protected override void DoOnEnter(IGraphUser user, BTNodeChangeAction? action)
    {
        if (!args.ResetStateOnEnter && SubFSM?.GetActiveState(user) is { } state)
        {
            state.OnEnter(user, null);
        }
        else
        {
            SubFSM?.InitialiseUser(user, toState: m_sub.Start);
        }
    }

    protected override void DoOnUpdate(IGraphUser user, GraphUpdateContext context) => SubFSM?.Update(user, context);

    protected override void DoOnLeave(IGraphUser user, BTNodeChangeAction? action)
    {
        if (args.ResetStateOnEnter)
        {
            SubFSM?.ClearUser(user);
        }
        else
        {
            SubFSM?.GetActiveState(user)?.OnLeave(user, null);
        }
    }

    public sealed class JSONCtorArgs
    {
        public string SubFSMName = "";
        public bool ResetStateOnEnter;
        public bool CanBeActiveWhenFinished;
        public bool HasFinishedOnEndStateOnly;
        public string DefaultState = "";
    }
}
