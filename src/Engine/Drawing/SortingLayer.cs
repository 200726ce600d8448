namespace Engine;

/// <summary>What decides first about the order in which transparent things and canvases are drawn. "Default" is 0, what lies behind it is negative.</summary>
public readonly record struct SortingLayer(int Place)
{
    private static string[] s_names = [];

    /// <summary>Finds a layer by its name in the project.</summary>
    public static SortingLayer Parse(string name)
    {
        int place = Array.IndexOf(s_names, name);
        return place >= 0 ? new SortingLayer(place - Array.IndexOf(s_names, "Default")) : throw new FormatException($"there is no sorting layer '{name}'");
    }

    internal static void SetNames(string[] names) => s_names = names;
}
