namespace Quillon.Graphs;

/// <summary>Decides when users leave a state. Several states may share one.</summary>
public interface IFSMTransition
{
    DynamicIdentifier FSMId { get; }

    DynamicIdentifier TransitionId { get; }

    /// <summary>A state that has this transition is entered.</summary>
    void OnEnter(IGraphUser user, FSMStateChangeAction? action);

    void OnLeave(IGraphUser user, FSMStateChangeAction? action);

    void OnFire(IGraphUser user, GraphUpdateContext context, FSMStateChangeAction action);

    /// <summary>Whether the user is to go on now.</summary>
    bool Update(IGraphUser user, GraphUpdateContext context);

    string SerialiseRuntimeToJSON();

    IReadOnlyList<FiniteStateMachine> GetDependencies();
}
