namespace Corvane.Ui.Kit;

/// <summary>Finds objects of the interface by the names that scenes give them, for tutorials and whoever else points at them.</summary>
public sealed class ElementRepository : ComponentSingleton<ElementRepository>
{
    private readonly Dictionary<string, List<SceneObject>> m_namedElements = [];

    /// <summary>Comes with the name whenever an object appears under it.</summary>
    public static event Action<string>? OnRepositoryUpdated;

    public void AddElement(string name, SceneObject element)
    {
        if (!m_namedElements.TryGetValue(name, out List<SceneObject>? elements))
        {
            m_namedElements[name] = elements = [];
        }
        if (!elements.Contains(element))
        {
            elements.Add(element);
        }
        OnRepositoryUpdated?.Invoke(name);
    }

    public void RemoveElement(string name, SceneObject element) => m_namedElements.GetValueOrDefault(name)?.Remove(element);

    /// <summary>The object that has had the name longest, or null.</summary>
    public SceneObject? GetNamedElement(string name) => m_namedElements.GetValueOrDefault(name)?.FirstOrDefault();

    public IReadOnlyList<SceneObject> GetAllNamedElements(string name) => m_namedElements.GetValueOrDefault(name) ?? [];
}
