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

/// <summary>A key with a list of values, as a file holds it. What is not of the wanted type is null.</summary>
public sealed class SerializableKeyValueListPair<TKey, TValue> where TKey : class where TValue : class
{
    private readonly List<TValue?> m_values = [];
    private TKey? m_key;

    public TKey? Key => m_key;

    public IReadOnlyList<TValue?> Values => m_values;

    public void Set<K, V>(K key, List<V> values)
    {
        m_key = key as TKey;
        m_values.Clear();
        m_values.AddRange(values.Select(value => value as TValue));
    }

    public TKeyCast? KeyAs<TKeyCast>() where TKeyCast : class => m_key as TKeyCast;

    public List<TValueCast?> ValuesAs<TValueCast>() where TValueCast : class => m_values.ConvertAll(value => value as TValueCast);
}
