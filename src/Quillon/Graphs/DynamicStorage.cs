namespace Quillon.Graphs;

/// <summary>Where a value lies in a storage: its name, within a region, within a graph.</summary>
public readonly struct DynamicStorageKey : IEquatable<DynamicStorageKey>
{
    private readonly int m_hashCode;

    /// <summary>Finds out all numbers now, so that look-ups need not.</summary>
    public DynamicStorageKey(DynamicIdentifier nameId, DynamicIdentifier regionId = default, DynamicIdentifier globalId = default)
    {
        m_hashCode = unchecked((((globalId.Id * 397) ^ regionId.Id) * 397) ^ nameId.Id);
        (GlobalId, RegionId, NameId) = (globalId, regionId, nameId);
    }

    public DynamicIdentifier GlobalId { get; }

    public DynamicIdentifier RegionId { get; }

    public DynamicIdentifier NameId { get; }

    public static implicit operator DynamicStorageKey(string? name) => new(name);

    public static implicit operator DynamicStorageKey(int nameId) => new(nameId);

    public static bool operator ==(DynamicStorageKey a, DynamicStorageKey b) => a.Equals(b);

    public static bool operator !=(DynamicStorageKey a, DynamicStorageKey b) => !a.Equals(b);

    public void Deconstruct(out string name, out string region, out string global) => (name, region, global) = (NameId, RegionId, GlobalId);

    public bool Equals(DynamicStorageKey other) => GlobalId == other.GlobalId && RegionId == other.RegionId && NameId == other.NameId;

    public override bool Equals(object? obj) => obj is DynamicStorageKey other && Equals(other);

    public override int GetHashCode() => m_hashCode;

    public override string ToString() => $"{GlobalId}_{RegionId}_{NameId}";
}

/// <summary>The same place with the type of what lies there.</summary>
public readonly record struct DynamicStorageKey<T>(DynamicStorageKey Key)
{
    public static implicit operator DynamicStorageKey<T>(DynamicStorageKey key) => new(key);

    public static implicit operator DynamicStorageKey<T>(string? name) => new(name);

    public static implicit operator DynamicStorageKey<T>(int nameId) => new(nameId);

    public static implicit operator DynamicStorageKey(DynamicStorageKey<T> key) => key.Key;
}

/// <summary>What one user of a graph remembers.</summary>
public interface IDynamicStorage
{
    /// <summary>Comes before everything is forgotten.</summary>
    event Action<IDynamicStorage>? ClearStorage;

    void Clear();

    /// <summary>Keeps a value. A place holds plain values of one type only.</summary>
    void SetValue<T>(DynamicStorageKey<T> storageKey, T? value);

    /// <summary>The value, or the default one, which is then kept unless told otherwise.</summary>
    T? GetValue<T>(DynamicStorageKey<T> storageKey, T? defaultValue = default, bool storeDefault = true);

    bool RemoveValue(DynamicStorageKey storageKey);

    /// <summary>What is kept, plain values in their boxes.</summary>
    IReadOnlyDictionary<DynamicStorageKey, object?> GetCollection();

    /// <summary>A box for a plain value, made once, so that changing the value costs no memory.</summary>
    public sealed class Var<T>
    {
        public T? Value { get; set; }
    }
}

/// <summary>The storage of things in memory.</summary>
public sealed class DynamicStorage : IDynamicStorage
{
    private readonly Dictionary<DynamicStorageKey, object?> m_objects = [];

    public event Action<IDynamicStorage>? ClearStorage;

    public void Clear()
    {
        ClearStorage?.Invoke(this);
        m_objects.Clear();
    }

    public void SetValue<T>(DynamicStorageKey<T> storageKey, T? value)
    {
        if (!typeof(T).IsValueType)
        {
            m_objects[storageKey.Key] = value;
        }
        else if (m_objects.TryGetValue(storageKey.Key, out object? box))
        {
            ((IDynamicStorage.Var<T>)box!).Value = value;
        }
        else
        {
            m_objects.Add(storageKey.Key, new IDynamicStorage.Var<T> { Value = value });
        }
    }

    public T? GetValue<T>(DynamicStorageKey<T> storageKey, T? defaultValue = default, bool storeDefault = true)
    {
        if (this.TryGetValue(storageKey, out T? value))
        {
            return value;
        }
        if (storeDefault)
        {
            SetValue(storageKey, defaultValue);
        }
        return defaultValue;
    }

    public bool RemoveValue(DynamicStorageKey storageKey) => m_objects.Remove(storageKey);

    public IReadOnlyDictionary<DynamicStorageKey, object?> GetCollection() => m_objects;
}
