namespace Quillon.Files;

/// <summary>The names of resources, with slashes between their folders.</summary>
public static class ResourceUtils
{
    public static string CurrentSceneName => GetResourceLeafName(Scenes.Active.Name);

    /// <summary>What follows the last slash.</summary>
    public static string GetResourceLeafName(string path) => path[(path.LastIndexOf('/') + 1)..];

    public static void SplitPathAndName(string fullPath, out string path, out string name)
    {
        int last = fullPath.LastIndexOf('/');
        (path, name) = last > 0 ? (fullPath[..last], fullPath[(last + 1)..]) : ("", fullPath);
    }

    public static string CombinePaths(string? path1, string? path2) =>
        string.IsNullOrEmpty(path1) ? path2 ?? "" : string.IsNullOrEmpty(path2) ? path1 : path1.EndsWith('/') ? path1 + path2 : $"{path1}/{path2}";

    /// <summary>The way from the folder of one path to another path, whatever the case of their letters.</summary>
    public static string GetPathDifference(string path1, string path2)
    {
        int common = 0, folder = 0;
        for (; common < path1.Length && common < path2.Length && char.ToUpperInvariant(path1[common]) == char.ToUpperInvariant(path2[common]); common++)
        {
            folder = path1[common] == '/' ? common + 1 : folder;
        }
        if (common == 0 || (common == path1.Length && common == path2.Length))
        {
            return common == 0 ? path2 : "";
        }
        string way = string.Concat(Enumerable.Repeat("../", path1.AsSpan(folder).Count('/'))) + path2[folder..];
        return way.Length == 0 ? "./" : way;
    }
}
