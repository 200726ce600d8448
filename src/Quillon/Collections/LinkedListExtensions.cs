namespace Quillon.Collections;

/// <summary>Walks over linked lists that see what changes meanwhile.</summary>
public static class LinkedListExtensions
{
    public static IEnumerable<LinkedListNode<T>> Nodes<T>(this LinkedList<T> linkedList)
    {
        for (LinkedListNode<T>? node = linkedList.First; node is not null; node = node.Next)
        {
            yield return node;
        }
    }

    public static IEnumerable<LinkedListNode<T>> NodesReverse<T>(this LinkedList<T> linkedList)
    {
        for (LinkedListNode<T>? node = linkedList.Last; node is not null; node = node.Previous)
        {
            yield return node;
        }
    }

    /// <summary>The values from the last to the first.</summary>
    public static IEnumerable<T> Reverse<T>(this LinkedList<T> linkedList)
    {
        foreach (LinkedListNode<T> node in linkedList.NodesReverse())
        {
            yield return node.Value;
        }
    }
}
