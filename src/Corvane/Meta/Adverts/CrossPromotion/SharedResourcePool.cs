namespace Corvane.Meta.Adverts;

/// <summary>Hands out things that take time or memory to make. Each is made once, and goes when the last one who has it gives it back.</summary>
/// <param name="onReleased">Comes with what nobody has any more.</param>
public sealed class SharedResourcePool<TKey, TValue>(Action<TValue> onReleased) where TKey : notnull where TValue : class
{
    private readonly Dictionary<TKey, SharedResourceReference<TValue>> m_pool = [];

    /// <summary>A thing that is there already; the caller has to give it back.</summary>
    public TValue? TryGet(TKey key) => m_pool.GetValueOrDefault(key)?.Get();

    /// <summary>Adds a thing that the caller has made, and has to give back, too.</summary>
    public void Add(TKey key, TValue resource) => m_pool[key] = new SharedResourceReference<TValue>(resource);

    /// <summary>Gives a thing back. What is not from here is left alone.</summary>
    public void ReleaseResource(TValue? resource)
    {
        foreach ((TKey key, SharedResourceReference<TValue> shared) in m_pool)
        {
            if (ReferenceEquals(shared.Resource, resource))
            {
                if (shared.Release())
                {
                    m_pool.Remove(key);
                    onReleased(shared.Resource);
                }
                return;
            }
        }
    }
}
