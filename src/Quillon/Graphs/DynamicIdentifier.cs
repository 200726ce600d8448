/*
 * Pairs a name with its number through DynamicNameLookup and keeps whichever half was worked out.
 * Equality and hashing use the number alone, so identifiers made from a name and from its number
 * match as dictionary keys.
 */
namespace Quillon.Graphs;

/// <summary>A name that is compared as a number. Each is computed from the other when it is first asked for.</summary>
public struct DynamicIdentifier : IEquatable<DynamicIdentifier>
{
    private string? m_name;
    private int? m_id;

    public DynamicIdentifier(string? name) => m_name = name;

    public DynamicIdentifier(int id) => m_id = id;

    /// <summary>
    /// The result is cached in this copy of the struct only; other copies work it out again.
    /// </summary>
    public string Name => m_name ??= DynamicNameLookup.LookupNameUsingId(m_id ?? DynamicNameLookup.DefaultId);

    /// <summary>
    /// Asking also registers the name, without which an identifier made from the number alone
    /// cannot find it.
    /// </summary>
    public int Id => m_id ??= DynamicNameLookup.ConvertNameToId(m_name);

    /// <summary>
    /// Null and empty both become default, whose Id is DefaultId and whose Name is empty.
    /// </summary>
    public static implicit operator DynamicIdentifier(string? name) => string.IsNullOrEmpty(name) ? default : new DynamicIdentifier(name);

    public static implicit operator DynamicIdentifier(int id) => id == DynamicNameLookup.DefaultId ? default : new DynamicIdentifier(id);

    public static implicit operator int(DynamicIdentifier identifier) => identifier.Id;

    public static implicit operator string(DynamicIdentifier identifier) => identifier.Name;

    public static bool operator ==(DynamicIdentifier a, DynamicIdentifier b) => a.Id == b.Id;

    public static bool operator !=(DynamicIdentifier a, DynamicIdentifier b) => a.Id != b.Id;

    public bool Equals(DynamicIdentifier other) => Id == other.Id;

    public override bool Equals(object? obj) => obj is DynamicIdentifier other && Equals(other);

    public override int GetHashCode() => Id;

    public override string ToString() => Name.Length == 0 ? "null" : Name;
}
