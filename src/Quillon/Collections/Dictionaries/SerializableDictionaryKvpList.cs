namespace Quillon.Collections;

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
