namespace Quillon.Collections;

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
