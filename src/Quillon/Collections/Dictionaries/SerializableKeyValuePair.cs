namespace Quillon.Collections;

/// <summary>An entry of a dictionary, as a file holds it.</summary>
public sealed class SerializableKeyValuePair<TKey, TValue>(TKey key, TValue value)
{
    private readonly TKey m_key = key;
    private readonly TValue m_value = value;

    private SerializableKeyValuePair()
        : this(default!, default!)
    {
    }

    public TKey Key => m_key;

    public TValue Value => m_value;

    /// <summary>The key if it is of this type, or null.</summary>
    public TKeyCast? KeyAs<TKeyCast>() where TKeyCast : class => m_key as TKeyCast;

    public TValueCast? ValueAs<TValueCast>() where TValueCast : class => m_value as TValueCast;
}
