namespace Quillon.Collections;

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
