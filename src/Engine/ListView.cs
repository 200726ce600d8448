using System.Collections;

namespace Engine;

/// <summary>A list as others see it: it cannot be changed, and is walked without allocating.</summary>
public readonly struct ListView<T> : IReadOnlyList<T>
{
    private readonly List<T> m_items;

    internal ListView(List<T> items) => m_items = items;

    public int Count => m_items.Count;

    public T this[int index] => m_items[index];

    public List<T>.Enumerator GetEnumerator() => m_items.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
