namespace Quillon.Graphs;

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
