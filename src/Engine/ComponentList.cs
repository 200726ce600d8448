using System.Collections;

namespace Engine;

/// <summary>A view of an object's components, in their order, that is walked without allocating.</summary>
public readonly struct ComponentList : IReadOnlyList<Component>
{
    private readonly List<Component> m_components;

    internal ComponentList(List<Component> components) => m_components = components;

    public int Count => m_components.Count;

    public Component this[int index] => m_components[index];

    public List<Component>.Enumerator GetEnumerator() => m_components.GetEnumerator();

    IEnumerator<Component> IEnumerable<Component>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
