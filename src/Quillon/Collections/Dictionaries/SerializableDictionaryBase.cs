namespace Quillon.Collections;

/// <summary>
/// A dictionary that components and assets can have in their files, as a list of pairs. Of several pairs with one key the first counts.
/// What changes later changes the dictionary alone, until it is stored again.
/// </summary>
public abstract class SerializableDictionaryBase<TKey, TValue, TKeyValuePair>(IEqualityComparer<TKey>? comparer = null) : Dictionary<TKey, TValue>(comparer), IAfterLoad
    where TKey : notnull
{
    [FormerName("m_listKVPs")]
    private readonly List<TKeyValuePair> m_values = [];

    /// <summary>Makes the list anew, for whoever stores it.</summary>
    public void Serialize()
    {
        m_values.Clear();
        foreach ((TKey key, TValue value) in this)
        {
            m_values.Add(SerializeKeyValuePair(key, value));
        }
    }

    /// <summary>Fills the dictionary from the list that was loaded.</summary>
    public void Deserialize()
    {
        Clear();
        foreach (TKeyValuePair pair in m_values)
        {
            DeserializeKeyValuePair(pair, out TKey? key, out TValue? value);
            if (key is not null)
            {
                TryAdd(key, value!);
            }
        }
    }

    /// <summary>Takes over the entries of another dictionary in place of its own.</summary>
    public void Set(IReadOnlyDictionary<TKey, TValue> dictionary)
    {
        Clear();
        foreach ((TKey key, TValue value) in dictionary)
        {
            Add(key, value);
        }
    }

    /// <summary>Empties the dictionary and the list.</summary>
    public void Reset()
    {
        Clear();
        m_values.Clear();
    }

    void IAfterLoad.OnAfterLoad() => Deserialize();

    protected abstract TKeyValuePair SerializeKeyValuePair(TKey key, TValue value);

    protected abstract void DeserializeKeyValuePair(TKeyValuePair pair, out TKey? key, out TValue? value);
}
