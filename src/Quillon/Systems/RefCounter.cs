namespace Quillon;

/// <summary>Creates a thing when the first one asks for it, and gives it back when nobody needs it any more.</summary>
public abstract class RefCounter<T>
{
    private T? m_reference;

    public int RefCount { get; private set; }

    public T Acquire()
    {
        if (RefCount == 0)
        {
            m_reference = OnFirstAcquire();
        }
        RefCount++;
        return m_reference!;
    }

    /// <summary>Ends one use; more releases than uses are ignored.</summary>
    public void Release()
    {
        if (RefCount == 1)
        {
            ForceRelease();
        }
        else if (RefCount > 1)
        {
            RefCount--;
        }
    }

    /// <summary>Gives the thing back whoever still uses it.</summary>
    public void ForceRelease()
    {
        if (RefCount > 0)
        {
            RefCount = 0;
            T reference = m_reference!;
            m_reference = default;
            OnLastRelease(reference);
        }
    }

    protected abstract T OnFirstAcquire();

    protected abstract void OnLastRelease(T acquiredValue);
}
