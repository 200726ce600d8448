using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Quillon.Collections;

/// <summary>A dictionary that answers every key; how it answers a missing one, derived classes say.</summary>
public abstract class ForgivingDictionary<TKey, TValue>(int capacity, IEqualityComparer<TKey>? comparer) : IDictionary<TKey, TValue>, IDictionary where TKey : notnull
{
    private readonly Dictionary<TKey, TValue> m_dictionary = new(capacity, comparer);

    public ICollection<TKey> Keys => m_dictionary.Keys;

    public ICollection<TValue> Values => m_dictionary.Values;

    public int Count => m_dictionary.Count;

    public bool IsReadOnly => false;

    public bool IsFixedSize => false;

    public bool IsSynchronized => false;

    public object SyncRoot => Untyped.SyncRoot;

    ICollection IDictionary.Keys => m_dictionary.Keys;

    ICollection IDictionary.Values => m_dictionary.Values;

    private ICollection<KeyValuePair<TKey, TValue>> Pairs => m_dictionary;

    private IDictionary Untyped => m_dictionary;

    public TValue this[TKey key]
    {
        get => m_dictionary.TryGetValue(key, out TValue? value) ? value : Missing(key);
        set => m_dictionary[key] = value;
    }

    object? IDictionary.this[object key]
    {
        get => this[(TKey)key];
        set => Untyped[key] = value;
    }

    /// <summary>Always true: a missing key has a value too.</summary>
    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        value = this[key];
        return true;
    }

    public bool ContainsKey(TKey key) => m_dictionary.ContainsKey(key);

    public void Add(TKey key, TValue value) => m_dictionary.Add(key, value);

    public bool Remove(TKey key) => m_dictionary.Remove(key);

    public void Clear() => m_dictionary.Clear();

    public void Add(KeyValuePair<TKey, TValue> item) => Pairs.Add(item);

    public bool Contains(KeyValuePair<TKey, TValue> item) => Pairs.Contains(item);

    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex) => Pairs.CopyTo(array, arrayIndex);

    public bool Remove(KeyValuePair<TKey, TValue> item) => Pairs.Remove(item);

    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => m_dictionary.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    IDictionaryEnumerator IDictionary.GetEnumerator() => Untyped.GetEnumerator();

    bool IDictionary.Contains(object key) => Untyped.Contains(key);

    void IDictionary.Add(object key, object? value) => Untyped.Add(key, value);

    void IDictionary.Remove(object key) => Untyped.Remove(key);

    void ICollection.CopyTo(Array array, int index) => Untyped.CopyTo(array, index);

    protected abstract TValue Missing(TKey key);
}
