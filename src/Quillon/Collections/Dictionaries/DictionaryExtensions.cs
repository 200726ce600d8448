namespace Quillon.Collections;

/// <summary>Maps that make what they lack, and give their values away.</summary>
public static class DictionaryExtensions
{
    /// <summary>The value of a key, even if that is null; a key that is missing gets a new value first.</summary>
    public static TValue TryGetOrNew<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key) where TValue : new() => dictionary.TryGetOrNew(key, static () => new TValue());

    public static TValue TryGetOrNew<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, Func<TValue> constructor)
    {
        if (!dictionary.TryGetValue(key, out TValue? value))
        {
            dictionary.Add(key, value = constructor());
        }
        return value;
    }

    /// <summary>The value of a key, or the given one, which the map does not keep.</summary>
    public static TValue TryGetWithDefault<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> dictionary, TKey key, TValue defaultValue) => dictionary.GetValueOrDefault(key, defaultValue);

    /// <summary>The value as a derived type; a stored value of another type is an error of the caller.</summary>
    public static bool TryGetValueAs<TKey, TValue, TValueBase>(this IDictionary<TKey, TValueBase> dictionary, TKey key, out TValue? value) where TValue : TValueBase
    {
        bool found = dictionary.TryGetValue(key, out TValueBase? stored);
        value = found ? (TValue?)stored : default;
        return found;
    }

    public static TValue? TryGetAsOrNew<TKey, TValue, TValueBase>(this IDictionary<TKey, TValueBase> dictionary, TKey key) where TValue : TValueBase, new() =>
        dictionary.TryGetAsOrNew(key, static () => new TValue());

    public static TValue? TryGetAsOrNew<TKey, TValue, TValueBase>(this IDictionary<TKey, TValueBase> dictionary, TKey key, Func<TValue> constructor) where TValue : TValueBase
    {
        if (!dictionary.TryGetValueAs(key, out TValue? value))
        {
            dictionary.Add(key, value = constructor());
        }
        return value;
    }

    public static void AddOrReplace<TKey, TValue>(this Dictionary<TKey, TValue> dictionary, TKey key, TValue value) where TKey : notnull => dictionary[key] = value;

    public static List<TValue> GetValues<TKey, TValue>(this IDictionary<TKey, TValue> dictionary) => [.. dictionary.Values];

    /// <summary>The values, without their keys.</summary>
    public static List<TValue> ToList<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> dictionary) => [.. dictionary.Values];

    public static List<TSource> ToList<TSource, TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> dictionary, Func<TKey, TValue, TSource> sourceSelector)
    {
        var list = new List<TSource>(dictionary.Count);
        foreach ((TKey key, TValue value) in dictionary)
        {
            list.Add(sourceSelector(key, value));
        }
        return list;
    }

    /// <summary>Copies all values into an array, which is replaced only when its length does not fit.</summary>
    public static void ResizeAndCopyValues<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, ref TValue[]? array)
    {
        Array.Resize(ref array, dictionary.Count);
        dictionary.Values.CopyTo(array, 0);
    }

    /// <summary>Removes every entry for which the question is true; it sees them all before the first one goes.</summary>
    public static void RemoveAll<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, Func<KeyValuePair<TKey, TValue>, bool> predicate)
    {
        var keys = new List<TKey>();
        foreach (KeyValuePair<TKey, TValue> entry in dictionary)
        {
            if (predicate(entry))
            {
                keys.Add(entry.Key);
            }
        }
        foreach (TKey key in keys)
        {
            dictionary.Remove(key);
        }
    }
}
