namespace Quillon;

/// <summary>A tree whose newest children come first.</summary>
public sealed class NodeTree<T>(T data, NodeTree<T>? parent = null)
{
    private readonly LinkedList<NodeTree<T>> m_children = [];

    public T Data => data;

    public NodeTree<T>? Parent => parent;

    public NodeTree<T> AddChild(T childData) => m_children.AddFirst(new NodeTree<T>(childData, this)).Value;

    public NodeTree<T>? FindChild(Predicate<T> predicate) => m_children.FirstOrDefault(child => predicate(child.Data));
}
