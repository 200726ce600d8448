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
