namespace Engine;

/// <summary>A loaded scene: the objects that come and go together.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> m_roots = [];

    internal Scene(string name, int index)
    {
        Name = name;
        Index = index;
    }

    public string Name { get; }

    /// <summary>The scene's number, the same in each run.</summary>
    public int Index { get; }

    /// <summary>False from the moment in which unloading was asked for.</summary>
    public bool IsLoaded { get; internal set; } = true;

    /// <summary>The objects without a parent.</summary>
    public IReadOnlyList<SceneObject> Roots => m_roots;

    internal void AddRoot(SceneObject root) => m_roots.Add(root);

    internal void RemoveRoot(SceneObject root) => m_roots.Remove(root);

    internal int IndexOfRoot(SceneObject root) => m_roots.IndexOf(root);

    internal void DestroyObjects()
    {
        while (m_roots.Count > 0)
        {
            m_roots[^1].DestroyNow();
        }
    }
}
