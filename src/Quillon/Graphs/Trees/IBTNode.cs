namespace Quillon.Graphs;

/// <summary>A node of a tree, shared by all users for whom it is active.</summary>
public interface IBTNode
{
    DynamicIdentifier BehaviourTreeId { get; }

    DynamicIdentifier Id { get; }

    /// <summary>How many nodes are above it.</summary>
    int Depth { get; }

    IBTNode? Parent { get; }

    /// <summary>The leaf at or below this node that may be active for a user now, or null.</summary>
    IBTNode? CanBeActive(IGraphUser user);

    void OnEnter(IGraphUser user, BTNodeChangeAction? action);

    void OnUpdate(IGraphUser user, GraphUpdateContext context);

    void OnLeave(IGraphUser user, BTNodeChangeAction? action);

    void AddChild(IBTNode childNode);
}
