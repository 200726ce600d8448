namespace Quillon.Graphs;

/// <summary>A state that does nothing; the others override what they do.</summary>
public class FSMState : IFSMState
{
    private readonly List<FSMStateTransition> m_stateTransitions = [];

    public FSMState(FiniteStateMachine fsm, DynamicIdentifier stateId)
    {
        (FSM, StateId) = (fsm, stateId.Id);
        fsm.AddState(this);
    }

    public DynamicIdentifier StateId { get; }

    public DynamicIdentifier FSMId => FSM.Id;

    protected FiniteStateMachine FSM { get; }

    /// <summary>Makes one as a definition describes it.</summary>
    public static FSMState ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier stateId, string jsonCtorArgs) => new(fsm, stateId);

    public void AddTransition(IFSMTransition transition, IFSMState transitionTo) => m_stateTransitions.Add(new FSMStateTransition(transition, transitionTo));

    public IReadOnlyList<FSMStateTransition> GetStateTransitions() => m_stateTransitions;

    public void OnEnter(IGraphUser user, FSMStateChangeAction? action)
    {
        foreach (FSMStateTransition way in m_stateTransitions)
        {
            way.Transition.OnEnter(user, action);
        }
        DoOnEnter(user, action);
    }

    public void OnLeave(IGraphUser user, FSMStateChangeAction? action)
    {
        foreach (FSMStateTransition way in m_stateTransitions)
        {
            way.Transition.OnLeave(user, action);
        }
        DoOnLeave(user, action);
    }

    public void Update(IGraphUser user, GraphUpdateContext context) => DoUpdate(user, context);

    /// <summary>The first way that is open counts; those behind it are not asked.</summary>
    public FSMStateChangeAction? ShouldTransition(IGraphUser user, GraphUpdateContext context)
    {
        foreach ((IFSMTransition transition, IFSMState toState) in m_stateTransitions)
        {
            if (transition.Update(user, context))
            {
                var step = FSMStateChangeAction.Create(FSMActionReason.TransitionFired, this, toState, transition);
                transition.OnFire(user, context, step);
                return step;
            }
        }
        return null;
    }

    /// <summary>The place of a value of this state in a user's storage.</summary>
    public DynamicStorageKey GetStorageKey(DynamicIdentifier name) => new(name, StateId, FSMId);

    public override string ToString() => StateId.Name;

    public virtual string SerialiseRuntimeToJSON() => "";

    public virtual bool IsEndState() => false;

    public virtual bool HasFinished(IGraphUser user) => false;

    public virtual IReadOnlyList<FiniteStateMachine> GetDependencies() => [];

    protected virtual void DoOnEnter(IGraphUser user, FSMStateChangeAction? action)
    {
    }

    protected virtual void DoOnLeave(IGraphUser user, FSMStateChangeAction? action)
    {
    }

    protected virtual void DoUpdate(IGraphUser user, GraphUpdateContext context)
    {
    }
}
