namespace Quillon.Graphs;

/// <summary>A transition that never fires; the others override when they do.</summary>
public abstract class FSMTransition : IFSMTransition
{
    protected FSMTransition(FiniteStateMachine fsm, DynamicIdentifier transitionId)
    {
        (FSM, TransitionId) = (fsm, transitionId.Id);
        fsm.AddTransition(this);
    }

    public DynamicIdentifier TransitionId { get; }

    public DynamicIdentifier FSMId => FSM.Id;

    protected FiniteStateMachine FSM { get; }

    public void OnEnter(IGraphUser user, FSMStateChangeAction? action) => DoOnEnter(user, action);

    public void OnLeave(IGraphUser user, FSMStateChangeAction? action) => DoOnLeave(user, action);

    public void OnFire(IGraphUser user, GraphUpdateContext context, FSMStateChangeAction action) => DoOnFire(user, context, action);

    public bool Update(IGraphUser user, GraphUpdateContext context) => DoUpdate(user, context);

    /// <summary>The place of a value of this transition in a user's storage.</summary>
    public DynamicStorageKey GetStorageKey(DynamicIdentifier name) => new(name, TransitionId, FSMId);

    public override string ToString() => TransitionId.Name;

    public virtual string SerialiseRuntimeToJSON() => "";

    public virtual IReadOnlyList<FiniteStateMachine> GetDependencies() => [];

    protected virtual void DoOnEnter(IGraphUser user, FSMStateChangeAction? action)
    {
    }

    protected virtual void DoOnLeave(IGraphUser user, FSMStateChangeAction? action)
    {
    }

    protected virtual void DoOnFire(IGraphUser user, GraphUpdateContext context, FSMStateChangeAction action)
    {
    }

    protected virtual bool DoUpdate(IGraphUser user, GraphUpdateContext context) => false;
}
