namespace Quillon.Graphs;

/// <summary>A node that may always be active and does nothing; the others override what they do.</summary>
public class BTNode : IBTNode
{
    private readonly List<IBTNode> m_children = [];
    private readonly IBTSelector? m_selector;
    private readonly DynamicStorageKey<GraphUpdateContext> m_updateContextKey;

    public BTNode(DynamicIdentifier btId, DynamicIdentifier id, IBTNode? parent = null, IBTSelector? selector = null)
    {
        (BehaviourTreeId, Id, Parent, m_selector, Depth) = (btId.Id, id.Id, parent, selector, parent is null ? 0 : parent.Depth + 1);
        m_updateContextKey = BehaviourTree.ContextKeyOf(BehaviourTreeId);
        parent?.AddChild(this);
    }

    public DynamicIdentifier BehaviourTreeId { get; }

    public DynamicIdentifier Id { get; }

    public int Depth { get; }

    public IBTNode? Parent { get; }

    public IReadOnlyList<IBTNode> Children => m_children;

    public bool IsLeafNode => m_children.Count == 0;

    /// <summary>Makes one as a definition describes it.</summary>
    public static BTNode ConstructInstance(BehaviourTree bt, DynamicIdentifier id, IBTNode? parent, IBTSelector? selector, string jsonCtorArgs) => new(bt.Id, id, parent, selector);

    public void AddChild(IBTNode childNode) => m_children.Add(childNode);

    public IBTNode? CanBeActive(IGraphUser user) => !DoCanBeActive(user) ? null : IsLeafNode ? this : m_selector?.GetActiveChild(user, m_children);

    public void OnEnter(IGraphUser user, BTNodeChangeAction? action)
    {
        DoOnEnter(user, action);
        m_selector?.OnEnter(user, action);
    }

    public void OnUpdate(IGraphUser user, GraphUpdateContext context)
    {
        DoOnUpdate(user, context);
        m_selector?.OnUpdate(user, context);
    }

    public void OnLeave(IGraphUser user, BTNodeChangeAction? action)
    {
        m_selector?.OnLeave(user, action);
        DoOnLeave(user, action);
    }

    /// <summary>The update of the tree that is under way for a user.</summary>
    public GraphUpdateContext GetUpdateContext(IGraphUser user) => user.Storage.GetValue(m_updateContextKey);

    /// <summary>The place of a value of this node in a user's storage.</summary>
    public DynamicStorageKey GetStorageKey(DynamicIdentifier name) => new(name, Id, BehaviourTreeId);

    public override string ToString() => Id.Name;

    protected virtual bool DoCanBeActive(IGraphUser user) => true;

    protected virtual void DoOnEnter(IGraphUser user, BTNodeChangeAction? action)
    {
    }

    protected virtual void DoOnUpdate(IGraphUser user, GraphUpdateContext context)
    {
    }

    protected virtual void DoOnLeave(IGraphUser user, BTNodeChangeAction? action)
    {
    }
}
