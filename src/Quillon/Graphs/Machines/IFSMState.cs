namespace Quillon.Graphs;

/// <summary>A state of a machine, shared by all users who are in it.</summary>
public interface IFSMState
{
    DynamicIdentifier FSMId { get; }

    DynamicIdentifier StateId { get; }

    void OnEnter(IGraphUser user, FSMStateChangeAction? action);

    void OnLeave(IGraphUser user, FSMStateChangeAction? action);

    void Update(IGraphUser user, GraphUpdateContext context);

    /// <summary>Whether the state has nothing more to do for a user.</summary>
    bool HasFinished(IGraphUser user);

    /// <summary>Whether the whole machine ends here.</summary>
    bool IsEndState();

    void AddTransition(IFSMTransition transition, IFSMState transitionTo);

    /// <summary>The step that a user has to make now, or null. Whoever asks gives the record back.</summary>
    FSMStateChangeAction? ShouldTransition(IGraphUser user, GraphUpdateContext context);

    IReadOnlyList<FSMStateTransition> GetStateTransitions();

    /// <summary>What the state was made with, as definitions write it; empty for nothing.</summary>
    string SerialiseRuntimeToJSON();

    /// <summary>The machines that the state runs.</summary>
    IReadOnlyList<FiniteStateMachine> GetDependencies();
}
