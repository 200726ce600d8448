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

    internal void MoveRoot(SceneObject root, int place)
    {
        m_roots.Remove(root);
        m_roots.Insert(Math.Clamp(place, 0, m_roots.Count), root);
    }

    internal int IndexOfRoot(SceneObject root) => m_roots.IndexOf(root);

    /// <summary>Destroys all objects, the newest first. Those from within which this was called are being destroyed already and end by themselves.</summary>
    internal void DestroyObjects()
    {
        int ending = 0;
        while (m_roots.Count > ending)
        {
            SceneObject root = m_roots[^(ending + 1)];
            root.DestroyNow();
            ending += m_roots.Contains(root) ? 1 : 0;
        }
    }
}
