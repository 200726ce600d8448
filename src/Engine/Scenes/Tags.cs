namespace Engine;

/// <summary>The words by which scene objects may be told apart.</summary>
public static class Tags
{
    private static string[] s_names = [];

    public static bool Exists(string name) => s_names.Contains(name);

    internal static void SetNames(string[] names) => s_names = names;
}
