using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Quillon.Collections;

/// <summary>A dictionary that answers every key; how it answers a missing one, derived classes say.</summary>
public abstract class ForgivingDictionary<TKey, TValue>(IEqualityComparer<TKey>? comparer) : IDictionary<TKey, TValue> where TKey : notnull
{
    protected Dictionary<TKey, TValue> Entries { get; } = new(comparer);

    public ICollection<TKey> Keys => Entries.Keys;

    public ICollection<TValue> Values => Entries.Values;

    public int Count => Entries.Count;

    public bool IsReadOnly => false;

    private ICollection<KeyValuePair<TKey, TValue>> Pairs => Entries;

    public TValue this[TKey key]
    {
        get => Entries.TryGetValue(key, out TValue? value) ? value : Missing(key);
        set => Entries[key] = value;
    }

    /// <summary>Always true: a missing key has a value too.</summary>
    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        value = this[key];
        return true;
    }

    public bool ContainsKey(TKey key) => Entries.ContainsKey(key);

    public void Add(TKey key, TValue value) => Entries.Add(key, value);

    public bool Remove(TKey key) => Entries.Remove(key);

    public void Clear() => Entries.Clear();

    public void Add(KeyValuePair<TKey, TValue> item) => Pairs.Add(item);

    public bool Contains(KeyValuePair<TKey, TValue> item) => Pairs.Contains(item);

    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex) => Pairs.CopyTo(array, arrayIndex);

    public bool Remove(KeyValuePair<TKey, TValue> item) => Pairs.Remove(item);

    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => Entries.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected abstract TValue Missing(TKey key);
}

/// <summary>A missing key has the default value, and stays missing.</summary>
public sealed class DictionaryWithDefault<TKey, TValue>(IEqualityComparer<TKey>? comparer = null) : ForgivingDictionary<TKey, TValue?>(comparer) where TKey : notnull
{
    public TValue? FindValue(Func<TValue?, bool> match) => Entries.Values.FirstOrDefault(match);

    protected override TValue? Missing(TKey key) => default;
}

/// <summary>A missing key gets a new value, and keeps it.</summary>
public sealed class DictionaryWithNew<TKey, TValue>(IEqualityComparer<TKey>? comparer = null) : ForgivingDictionary<TKey, TValue>(comparer)
    where TKey : notnull
    where TValue : new()
{
    protected override TValue Missing(TKey key) => Entries[key] = new TValue();
}
