/*
 * Nests one machine in a state of another. Enter, update and leave are passed to the inner
 * machine, which keeps track of the user's active state itself. ResetStateOnEnter decides on both
 * sides: entering and leaving must agree on whether the inner state is kept.
 */
namespace Quillon.Graphs;

/// <summary>Runs another machine for the same user.</summary>
public sealed class FSMStateSubFSM(FiniteStateMachine fsm, DynamicIdentifier stateId, FSMStateSubFSM.JSONCtorArgs args) : FSMState(fsm, stateId)
{
    private readonly SubGraph<FiniteStateMachine, IFSMState> m_sub = new(FSMManager.GetManager(), args.SubFSMName, args.DefaultState, static (machine, name) => machine.States.GetValueOrDefault(name));

    public FiniteStateMachine? SubFSM => m_sub.Graph;

    public static new FSMStateSubFSM ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier stateId, string jsonCtorArgs) => new(fsm, stateId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    public override string SerialiseRuntimeToJSON() => PlainJson.Write(args);

    public override IReadOnlyList<FiniteStateMachine> GetDependencies() => SubFSM is { } machine ? [machine] : [];

    /// <summary>
    /// False while there is no inner machine or the user has no active state in it. With
    /// HasFinishedOnEndStateOnly, a plain FSMStateFinished is not enough; an FSMStateEnd is.
    /// </summary>
    public override bool HasFinished(IGraphUser user) => SubFSM?.GetActiveState(user) is { } state && state.HasFinished(user) && (!args.HasFinishedOnEndStateOnly || state.IsEndState());

    /// <summary>A machine that is not begun anew goes on where it was.</summary>
    protected override void DoOnEnter(IGraphUser user, FSMStateChangeAction? action)
    {
        // The first visit has no active state to go on with, so it falls through to InitialiseUser
        // even when nothing is to be reset.
        if (!args.ResetStateOnEnter && SubFSM?.GetActiveState(user) is { } state)
        {
            state.OnEnter(user, action);
        }
        else
        {
            SubFSM?.InitialiseUser(user, action, m_sub.Start);
        }
    }

    protected override void DoOnLeave(IGraphUser user, FSMStateChangeAction? action)
    {
        if (args.ResetStateOnEnter)
        {
            SubFSM?.ClearUser(user, action);
        }
        else
        {
            // The inner state is told that it is left but stays the active one, which is what lets
            // DoOnEnter enter it again later.
            SubFSM?.GetActiveState(user)?.OnLeave(user, action);
        }
    }

    protected override void DoUpdate(IGraphUser user, GraphUpdateContext context) => SubFSM?.Update(user, context);

    public sealed class JSONCtorArgs
    {
        public string SubFSMName = "";
        public bool ResetStateOnEnter;
        public bool HasFinishedOnEndStateOnly;
        public string DefaultState = "";
    }
}
