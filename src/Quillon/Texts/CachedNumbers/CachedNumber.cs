namespace Quillon.Texts;

/// <summary>Keeps the text of the last number, so that one that does not change costs nothing.</summary>
public abstract class CachedNumber<T> where T : struct, INumber<T>
{
    private T m_cachedValue;
    private string? m_cachedString;

    public string GetString(T value)
    {
        if (m_cachedString is null || m_cachedValue != value)
        {
            (m_cachedValue, m_cachedString) = (value, Format(value));
        }
        return m_cachedString;
    }

    protected abstract string Format(T value);

    protected void Forget() => m_cachedString = null;
}
