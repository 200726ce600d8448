namespace Quillon.Collections;

/// <summary>A dictionary that components and assets can have in their files, as a list of pairs. Of several pairs with one key, the first counts.</summary>
public class SerializableDictionary<TKey, TValue>(IEqualityComparer<TKey>? comparer = null) : Dictionary<TKey, TValue>(comparer), IAfterLoad where TKey : notnull
{
    private readonly List<SerializableKeyValuePair<TKey, TValue>> m_values = [];

    public SerializableDictionary()
        : this(null)
    {
    }

    void IAfterLoad.OnAfterLoad()
    {
        Clear();
        foreach (SerializableKeyValuePair<TKey, TValue> pair in m_values)
        {
            if (pair.Key is not null)
            {
                TryAdd(pair.Key, pair.Value);
            }
        }
    }
}

/// <summary>An entry of a dictionary, as a file gives it.</summary>
public sealed class SerializableKeyValuePair<TKey, TValue>
{
    public TKey Key { get; private set; } = default!;

    public TValue Value { get; private set; } = default!;
}
