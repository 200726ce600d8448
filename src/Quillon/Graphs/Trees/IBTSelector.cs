namespace Quillon.Graphs;

/// <summary>Decides which of a node's children is active.</summary>
public interface IBTSelector
{
    DynamicIdentifier BehaviourTreeId { get; }

    DynamicIdentifier Id { get; }

    /// <summary>The leaf below the chosen child, or null.</summary>
    IBTNode? GetActiveChild(IGraphUser user, IReadOnlyList<IBTNode> childNodes);

    void OnEnter(IGraphUser user, BTNodeChangeAction? action);

    void OnUpdate(IGraphUser user, GraphUpdateContext context);

    void OnLeave(IGraphUser user, BTNodeChangeAction? action);
}
