namespace Corvane.Meta.Adverts;

/// <summary>Something that several share, with the number of those who have it.</summary>
public sealed class SharedResourceReference<T>(T resource)
{
    private int m_refCount = 1;

    public T Resource => resource;

    public T Get()
    {
        m_refCount++;
        return resource;
    }

    /// <summary>Gives one share back, and tells whether it was the last one.</summary>
    public bool Release() => --m_refCount < 1;
}
