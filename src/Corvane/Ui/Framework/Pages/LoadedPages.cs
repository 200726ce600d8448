namespace Corvane.Ui.Framework;

/// <summary>The loaded pages of one sort, and who waits for others. A page whose scene is being unloaded counts no more.</summary>
internal sealed class LoadedPages<T> where T : Component
{
    private readonly Dictionary<int, T> m_pages = [];
    private readonly List<(int Identifier, Action<T?> OnComplete)> m_waiting = [];

    public IEnumerable<T> All => m_pages.Values.Where(IsThere);

    public T? Find(int identifier) => m_pages.TryGetValue(identifier, out T? page) && IsThere(page) ? page : null;

    public bool IsUnloading(int identifier) => m_pages.TryGetValue(identifier, out T? page) && page != null && !IsThere(page);

    public bool IsWanted(int identifier) => m_waiting.Exists(request => request.Identifier == identifier);

    public void WaitFor(int identifier, Action<T?> onComplete) => m_waiting.Add((identifier, onComplete));

    public void Add(int identifier, T page)
    {
        m_pages[identifier] = page;
        Answer(identifier, page);
    }

    /// <summary>Forgets a page; nothing when a new one has taken its place already.</summary>
    public void Remove(int identifier, T page)
    {
        if (ReferenceEquals(m_pages.GetValueOrDefault(identifier), page))
        {
            m_pages.Remove(identifier);
        }
    }

    /// <summary>Hands the page, or null when it cannot be had, to all who wait for it, in the order in which they asked.</summary>
    public void Answer(int identifier, T? page)
    {
        (int Identifier, Action<T?> OnComplete)[] answered = [.. m_waiting.Where(request => request.Identifier == identifier)];
        m_waiting.RemoveAll(request => request.Identifier == identifier);
        Array.ForEach(answered, request => request.OnComplete(page));
    }

    private static bool IsThere(T page) => page.OrNull() is { SceneObject.Scene.IsLoaded: true };
}
