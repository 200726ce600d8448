namespace Quillon.Graphs;

/// <summary>A name that is compared as a number. Each is computed from the other when it is first asked for.</summary>
public struct DynamicIdentifier : IEquatable<DynamicIdentifier>
{
    private string? m_name;
    private int? m_id;

    public DynamicIdentifier(string? name) => m_name = name;

    public DynamicIdentifier(int id) => m_id = id;

    public string Name => m_name ??= DynamicNameLookup.LookupNameUsingId(m_id ?? DynamicNameLookup.DefaultId);

    public int Id => m_id ??= DynamicNameLookup.ConvertNameToId(m_name);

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

/// <summary>Gives each name a number of its own, and remembers the names behind the numbers.</summary>
public static class DynamicNameLookup
{
    /// <summary>Stands for no identifier.</summary>
    public const int DefaultId = 0;

    private static readonly Dictionary<int, string> s_nameLookup = [];

    /// <summary>The hash of a name, or the next free number when another name has that hash.</summary>
    public static int ConvertNameToId(string? name)
    {
        if (string.IsNullOrEmpty(name))
        {
            return DefaultId;
        }
        int id = QXCRC32.GenerateInt(name, QXCRC32.Case.AsIs);
        while (s_nameLookup.TryGetValue(id, out string? known) && known != name)
        {
            id = unchecked(id + 1);
        }
        s_nameLookup[id] = name;
        return id;
    }

    public static string LookupNameUsingId(int id)
    {
        if (id == DefaultId)
        {
            return "";
        }
        if (s_nameLookup.TryGetValue(id, out string? name))
        {
            return name;
        }
        QXOutput.LogError($"Failed to find name for id {id}. Returning 'unknown'.");
        return "unknown";
    }
}
