namespace Quillon.Graphs;

/// <summary>A user's step from one state to another.</summary>
public sealed class FSMStateChangeAction : GraphChange<FSMStateChangeAction>
{
    public FSMActionReason Reason { get; private set; }

    public IFSMState? FromState { get; private set; }

    public IFSMState? ToState { get; private set; }

    public IFSMTransition? TransitionThatFired { get; private set; }

    public static FSMStateChangeAction Create(
        FSMActionReason reason, IFSMState? fromState = null, IFSMState? toState = null, IFSMTransition? transitionThatFired = null,
        FSMStateChangeAction? parentAction = null, object? context = null, DateTime actionTime = default)
    {
        FSMStateChangeAction made = Take(parentAction, context, actionTime);
        (made.Reason, made.FromState, made.ToState, made.TransitionThatFired) = (reason, fromState, toState, transitionThatFired);
        return made;
    }

    protected override void CopyFrom(FSMStateChangeAction other) =>
        (Reason, FromState, ToState, TransitionThatFired) = (other.Reason, other.FromState, other.ToState, other.TransitionThatFired);
}
