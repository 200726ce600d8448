namespace Quillon.Files;

/// <summary>Addresses of files, and text files line by line.</summary>
public static class FileUtilities
{
    /// <summary>A local path as an address that downloads understand.</summary>
    public static string GetPathWithLocalFileUri(string path) => GetLocalFileUri(path) + path;

    /// <summary>What has to stand before a local path to make it an address.</summary>
    public static string GetLocalFileUri(string path) => string.IsNullOrWhiteSpace(path) ? path : path.StartsWith('/') ? "file://" : "file:///";

    public static void WriteAllLinesWithoutFinalNewLine(string path, IReadOnlyList<string>? lines)
    {
        if (string.IsNullOrEmpty(path))
        {
            QXOutput.LogError("No path to write all lines to.");
        }
        else if (lines is null)
        {
            QXOutput.LogError($"No lines to write at path '{path}'.");
        }
        else
        {
            File.WriteAllText(path, string.Join(Environment.NewLine, lines));
        }
    }

    /// <summary>Lets a caller change the lines of some files, which come in the order of their paths.</summary>
    public static void ReadWriteLines(Action<IReadOnlyList<List<string>>> change, params IReadOnlyList<string> paths)
    {
        List<string>[] files = [.. paths.Select(path => File.ReadAllLines(path).ToList())];
        change(files);
        for (int i = 0; i < files.Length; i++)
        {
            File.WriteAllLines(paths[i], files[i]);
        }
    }

    /// <summary>A path without doubled slashes and without "." and "..", which takes away the folder before it. The part up to "://" stays.</summary>
    public static string SanitiseUnixPath(string path)
    {
        if (string.IsNullOrWhiteSpace(path))
        {
            return path;
        }
        path = path.Trim();
        int start = path.IndexOf("://", StringComparison.Ordinal) is >= 0 and var scheme ? scheme + 3 : 0;
        string[] parts = path[start..].Split('/', StringSplitOptions.RemoveEmptyEntries);
        bool isRooted = path[start..].StartsWith('/'), isFolder = path.EndsWith('/') || parts is [.., "." or ".."];
        var kept = new List<string>();
        foreach (string part in parts)
        {
            if (part == ".." && kept is [.., not ".."])
            {
                kept.RemoveAt(kept.Count - 1);
            }
            else if (part != "." && (part != ".." || (!isRooted && start == 0)))
            {
                kept.Add(part);
            }
        }
        return path[..start] + (isRooted ? "/" : "") + string.Join('/', kept) + (isFolder && kept.Count > 0 ? "/" : "");
    }
}
