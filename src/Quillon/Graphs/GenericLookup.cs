namespace Quillon.Graphs;

/// <summary>Which values belong to a key, and to which key a value belongs. Values of different types are kept apart.</summary>
public sealed class GenericLookup<TKey> where TKey : notnull
{
    private readonly Dictionary<Type, (Dictionary<object, TKey> KeyOf, Dictionary<TKey, HashSet<object>> ValuesOf)> m_lookups = [];

    /// <summary>Files a value under a key; it may have only one.</summary>
    public void Track<T>(TKey key, T value) where T : notnull
    {
        (Dictionary<object, TKey> keyOf, Dictionary<TKey, HashSet<object>> valuesOf) = GetOrCreateLookup(value.GetType());
        keyOf.Add(value, key);
        if (!valuesOf.TryGetValue(key, out HashSet<object>? values))
        {
            valuesOf.Add(key, values = []);
        }
        values.Add(value);
    }

    /// <summary>Forgets a value under the key that it really has.</summary>
    public void Untrack<T>(T value) where T : notnull
    {
        (Dictionary<object, TKey> keyOf, Dictionary<TKey, HashSet<object>> valuesOf) = GetOrCreateLookup(value.GetType());
        if (keyOf.Remove(value, out TKey? key))
        {
            valuesOf[key].Remove(value);
        }
    }

    public bool TryGetKey<T>(T value, out TKey? key) where T : notnull => GetOrCreateLookup(typeof(T)).KeyOf.TryGetValue(value, out key);

    public bool TryGetValues<T>(TKey key, out IEnumerable<T>? values)
    {
        bool found = GetOrCreateLookup(typeof(T)).ValuesOf.TryGetValue(key, out HashSet<object>? set);
        values = set?.Cast<T>();
        return found;
    }

    /// <summary>The values of another type that share a value's key.</summary>
    public bool TryGetRelated<TIn, TOut>(TIn value, out IEnumerable<TOut>? values) where TIn : notnull
    {
        values = null;
        return TryGetKey(value, out TKey? key) && TryGetValues(key!, out values);
    }

    private (Dictionary<object, TKey> KeyOf, Dictionary<TKey, HashSet<object>> ValuesOf) GetOrCreateLookup(Type typeValue)
    {
        if (!m_lookups.TryGetValue(typeValue, out var lookup))
        {
            m_lookups.Add(typeValue, lookup = ([], []));
        }
        return lookup;
    }
}
