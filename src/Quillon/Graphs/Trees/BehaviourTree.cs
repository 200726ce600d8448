namespace Quillon.Graphs;

/// <summary>
/// Nodes of which one leaf is active for each user, with all that are above it. What belongs to one user lies in that user's storage.
/// </summary>
public sealed class BehaviourTree : IGraph, IDisposable
{
    /// <summary>The ways from roots to leaves that updates work on. A tree may run another one meanwhile, so each update takes one of its own.</summary>
    private static readonly Stack<List<IBTNode>> s_freePaths = [];

    private readonly Dictionary<DynamicIdentifier, IBTNode> m_nodes = [];
    private readonly Dictionary<DynamicIdentifier, IBTSelector> m_selectors = [];
    private readonly DynamicStorageKey<GraphUpdateContext> m_updateContextKey;

    /// <param name="id">Its name.</param>
    /// <param name="isOverwriteOk">It may take the place of another one of that name.</param>
    public BehaviourTree(DynamicIdentifier id, bool isOverwriteOk = false)
    {
        Id = id.Id;
        ActiveNodeKey = new DynamicStorageKey("activeNode", default, Id);
        m_updateContextKey = ContextKeyOf(Id);
        BTManager.Get().AddBT(this, isOverwriteOk);
    }

    public DynamicIdentifier Id { get; }

    public IBTNode? RootNode { get; set; }

    public IReadOnlyDictionary<DynamicIdentifier, IBTNode> Nodes => m_nodes;

    public IReadOnlyDictionary<DynamicIdentifier, IBTSelector> Selectors => m_selectors;

    internal DynamicStorageKey<IBTNode> ActiveNodeKey { get; }

    public void AddNode(IBTNode node) => m_nodes[node.Id] = node;

    public void AddSelector(IBTSelector selector) => m_selectors[selector.Id] = selector;

    /// <param name="user">For whom.</param>
    /// <param name="rootNodeOverride">Where to begin; null for the root.</param>
    public bool CanBeActive(IGraphUser user, IBTNode? rootNodeOverride = null) => (rootNodeOverride ?? RootNode)?.CanBeActive(user) is not null;

    /// <summary>Finds the leaf that is active now, leaves and enters what has changed, and updates all from the root to the leaf.</summary>
    public void Update(IGraphUser user, GraphUpdateContext context, IBTNode? rootNodeOverride = null)
    {
        user.Storage.SetValue(m_updateContextKey, context);
        IBTNode? before = BTStorageUtils.GetActiveNode(this, user.Storage), now = (rootNodeOverride ?? RootNode)?.CanBeActive(user);
        List<IBTNode> path = s_freePaths.TryPop(out List<IBTNode>? free) ? free : [];
        try
        {
            if (before != now)
            {
                Change(user, before, now, path);
            }
            Fill(path, now, null);
            for (int i = path.Count - 1; i >= 0; i--)
            {
                path[i].OnUpdate(user, context);
            }
        }
        finally
        {
            path.Clear();
            s_freePaths.Push(path);
        }
    }

    /// <summary>Lets a user leave the tree.</summary>
    public void ClearUser(IGraphUser user, BTNodeChangeAction? action = null)
    {
        if (BTStorageUtils.GetActiveNode(this, user.Storage) is not { } leaf)
        {
            return;
        }
        for (IBTNode? node = leaf; node is not null; node = node.Parent)
        {
            node.OnLeave(user, action);
        }
        using var step = BTNodeChangeAction.Create(BTActionReason.ClearUser, parentAction: action);
        BTStorageUtils.RemoveActiveNode(this, user.Storage, step);
    }

    /// <summary>The lowest node that is above both; null where there is none.</summary>
    public static IBTNode? GetCommonAncestor(IBTNode fromNode, IBTNode? toNode)
    {
        for (IBTNode? from = fromNode, to = toNode; from is not null && to is not null;)
        {
            if (from.Depth == to.Depth && from.Parent == to.Parent)
            {
                return from.Parent;
            }
            (IBTNode? fromAbove, IBTNode? toAbove) = (from.Depth >= to.Depth ? from.Parent : from, to.Depth >= from.Depth ? to.Parent : to);
            (from, to) = (fromAbove, toAbove);
        }
        return null;
    }

    /// <summary>Lets the tree go once.</summary>
    public void Dispose() => BTManager.Get().ReleaseBT(this);

    public override string ToString() => Id.Name;

    internal static DynamicStorageKey<GraphUpdateContext> ContextKeyOf(DynamicIdentifier tree) => new DynamicStorageKey("GraphUpdateContext", default, tree);

    /// <summary>The nodes from a leaf up to one that stays as it is.</summary>
    private static void Fill(List<IBTNode> path, IBTNode? leaf, IBTNode? end)
    {
        path.Clear();
        for (IBTNode? node = leaf; node is not null && node != end; node = node.Parent)
        {
            path.Add(node);
        }
    }

    private void Change(IGraphUser user, IBTNode? before, IBTNode? now, List<IBTNode> path)
    {
        using var step = BTNodeChangeAction.Create(BTActionReason.NewLeafNode, before, now);
        BTStorageUtils.SetActiveNode(this, user.Storage, now, step);
        IBTNode? staying = before is null ? null : GetCommonAncestor(before, now);
        Fill(path, before, staying);
        foreach (IBTNode left in path)
        {
            left.OnLeave(user, step);
        }
        Fill(path, now, staying);
        for (int i = path.Count - 1; i >= 0; i--)
        {
            path[i].OnEnter(user, step);
        }
    }
}
