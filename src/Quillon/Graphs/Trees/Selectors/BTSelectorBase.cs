namespace Quillon.Graphs;

/// <summary>What selectors share: their names, and places of their own in users' storages.</summary>
public abstract class BTSelectorBase(DynamicIdentifier btId, DynamicIdentifier id) : IBTSelector
{
    public DynamicIdentifier BehaviourTreeId { get; } = btId.Id;

    public DynamicIdentifier Id { get; } = id.Id;

    public DynamicStorageKey GetStorageKey(DynamicIdentifier name) => new(name, Id, BehaviourTreeId);

    public abstract IBTNode? GetActiveChild(IGraphUser user, IReadOnlyList<IBTNode> childNodes);

    public virtual void OnEnter(IGraphUser user, BTNodeChangeAction? action)
    {
    }

    public virtual void OnUpdate(IGraphUser user, GraphUpdateContext context)
    {
    }

    public virtual void OnLeave(IGraphUser user, BTNodeChangeAction? action)
    {
    }

    public override string ToString() => Id.Name;
}
