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

/// <summary>Stores keys and values as they are.</summary>
public class SerializableDictionary<TKey, TValue>(IEqualityComparer<TKey>? comparer = null) : SerializableDictionaryBase<TKey, TValue, SerializableKeyValuePair<TKey, TValue>>(comparer)
    where TKey : notnull
{
    public SerializableDictionary()
        : this(null)
    {
    }

    protected override SerializableKeyValuePair<TKey, TValue> SerializeKeyValuePair(TKey key, TValue value) => new(key, value);

    protected override void DeserializeKeyValuePair(SerializableKeyValuePair<TKey, TValue> pair, out TKey? key, out TValue? value) => (key, value) = (pair.Key, pair.Value);
}

/// <summary>Stores keys as another type; those that are not of it get lost.</summary>
public class SerializableDictionary<TKey, TKeySerializable, TValue>(IEqualityComparer<TKey>? comparer = null)
    : SerializableDictionaryBase<TKey, TValue, SerializableKeyValuePair<TKeySerializable?, TValue>>(comparer)
    where TKey : class
    where TKeySerializable : class
{
    public SerializableDictionary()
        : this(null)
    {
    }

    protected override SerializableKeyValuePair<TKeySerializable?, TValue> SerializeKeyValuePair(TKey key, TValue value) => new(key as TKeySerializable, value);

    protected override void DeserializeKeyValuePair(SerializableKeyValuePair<TKeySerializable?, TValue> pair, out TKey? key, out TValue? value) =>
        (key, value) = (pair.KeyAs<TKey>(), pair.Value);
}

/// <summary>Stores keys and values as other types; a value that is not of its type comes back as null.</summary>
public class SerializableDictionary<TKey, TKeySerializable, TValue, TValueSerializable>(IEqualityComparer<TKey>? comparer = null)
    : SerializableDictionaryBase<TKey, TValue?, SerializableKeyValuePair<TKeySerializable?, TValueSerializable?>>(comparer)
    where TKey : class
    where TKeySerializable : class
    where TValue : class
    where TValueSerializable : class
{
    public SerializableDictionary()
        : this(null)
    {
    }

    protected override SerializableKeyValuePair<TKeySerializable?, TValueSerializable?> SerializeKeyValuePair(TKey key, TValue? value) =>
        new(key as TKeySerializable, value as TValueSerializable);

    protected override void DeserializeKeyValuePair(SerializableKeyValuePair<TKeySerializable?, TValueSerializable?> pair, out TKey? key, out TValue? value) =>
        (key, value) = (pair.KeyAs<TKey>(), pair.ValueAs<TValue>());
}

/// <summary>The same for a list of values under each key.</summary>
public class SerializableDictionaryKvpList<TKey, TKeySerializable, TValue, TValueSerializable>
    : SerializableDictionaryBase<TKey, List<TValue?>, SerializableKeyValueListPair<TKeySerializable, TValueSerializable>>
    where TKey : class
    where TKeySerializable : class
    where TValue : class
    where TValueSerializable : class
{
    public void Set(IReadOnlyDictionary<TKey, TValue?[]> dictionary)
    {
        Clear();
        foreach ((TKey key, TValue?[] values) in dictionary)
        {
            Add(key, [.. values]);
        }
    }

    protected override SerializableKeyValueListPair<TKeySerializable, TValueSerializable> SerializeKeyValuePair(TKey key, List<TValue?> value)
    {
        var pair = new SerializableKeyValueListPair<TKeySerializable, TValueSerializable>();
        pair.Set(key, value);
        return pair;
    }

    protected override void DeserializeKeyValuePair(SerializableKeyValueListPair<TKeySerializable, TValueSerializable> pair, out TKey? key, out List<TValue?>? value) =>
        (key, value) = (pair.KeyAs<TKey>(), pair.ValuesAs<TValue>());
}
