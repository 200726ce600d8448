namespace Quillon.Graphs;

/// <summary>Where a value lies in a storage: its name, within a region, within a graph.</summary>
public readonly record struct DynamicStorageKey(DynamicIdentifier NameId, DynamicIdentifier RegionId = default, DynamicIdentifier GlobalId = default)
{
    public static implicit operator DynamicStorageKey(string? name) => new(name);

    public static implicit operator DynamicStorageKey(int nameId) => new(nameId);

    public override string ToString() => $"{GlobalId}_{RegionId}_{NameId}";
}

/// <summary>The same place with the type of what lies there.</summary>
public readonly record struct DynamicStorageKey<T>(DynamicStorageKey Key)
{
    public static implicit operator DynamicStorageKey<T>(DynamicStorageKey key) => new(key);

    public static implicit operator DynamicStorageKey<T>(string? name) => new(name);

    public static implicit operator DynamicStorageKey(DynamicStorageKey<T> key) => key.Key;
}

/// <summary>What one user of a graph remembers. Plain values lie in boxes that are made once, so that changing them costs no memory.</summary>
public sealed class DynamicStorage
{
    private readonly Dictionary<DynamicStorageKey, object?> m_objects = [];

    /// <summary>Comes before everything is forgotten.</summary>
    public event Action<DynamicStorage>? ClearStorage;

    public IReadOnlyDictionary<DynamicStorageKey, object?> GetCollection => m_objects;

    /// <summary>Keeps a value. A place holds plain values of one type only.</summary>
    public void SetValue<T>(DynamicStorageKey<T> storageKey, T value)
    {
        if (!typeof(T).IsValueType)
        {
            m_objects[storageKey.Key] = value;
        }
        else if (m_objects.TryGetValue(storageKey.Key, out object? box))
        {
            ((ValueObject<T>)box!).Value = value;
        }
        else
        {
            m_objects.Add(storageKey.Key, new ValueObject<T> { Value = value });
        }
    }

    /// <summary>The value, or the default one, which is then kept unless told otherwise.</summary>
    public T? GetValue<T>(DynamicStorageKey<T> storageKey, T? defaultValue = default, bool storeDefault = true)
    {
        if (TryGetValue(storageKey, out T? value))
        {
            return value;
        }
        if (storeDefault)
        {
            SetValue(storageKey, defaultValue!);
        }
        return defaultValue;
    }

    /// <summary>False when the place is empty; a value of another type is an error, in the log and for the caller.</summary>
    public bool TryGetValue<T>(DynamicStorageKey<T> storageKey, out T? value)
    {
        if (!m_objects.TryGetValue(storageKey.Key, out object? stored))
        {
            value = default;
            return false;
        }
        try
        {
            value = stored is ValueObject<T> box ? box.Value : (T?)stored;
            return true;
        }
        catch (Exception failure) when (failure is InvalidCastException or NullReferenceException)
        {
            QXOutput.LogError($"Failed to retrieve value with name '{storageKey.Key}' due to exception '{failure.Message}'");
            throw;
        }
    }

    public bool HasValue(DynamicStorageKey storageKey) => m_objects.ContainsKey(storageKey);

    public bool RemoveValue(DynamicStorageKey storageKey) => m_objects.Remove(storageKey);

    public bool TryRemoveValue<T>(DynamicStorageKey<T> storageKey, out T? value) => TryGetValue(storageKey, out value) && RemoveValue(storageKey);

    public T GetOrCreate<T>(DynamicStorageKey<T> storageKey, Func<T> createCallback)
    {
        if (!TryGetValue(storageKey, out T? value))
        {
            SetValue(storageKey, value = createCallback());
        }
        return value!;
    }

    /// <summary>Adds to a number, which begins with the default value; whole numbers wrap.</summary>
    public T AdjustValue<T>(DynamicStorageKey<T> storageKey, T adjustment, T defaultValue = default) where T : struct, INumber<T>
    {
        T sum = unchecked(GetValue(storageKey, defaultValue, storeDefault: false) + adjustment);
        SetValue(storageKey, sum);
        return sum;
    }

    public void Clear()
    {
        ClearStorage?.Invoke(this);
        m_objects.Clear();
    }
}
