using System.Text;
using Quillon.Texts;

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

    /// <summary>Lets a caller change the lines of a file, and writes them back.</summary>
    public static void ReadWriteLines(string path, ReadWriteLinesCallback1 callback) => Rewrite([path], lines => callback(lines[0]));

    public static void ReadWriteLines(string path1, string path2, ReadWriteLinesCallback2 callback) => Rewrite([path1, path2], lines => callback(lines[0], lines[1]));

    public static void ReadWriteLines(string path1, string path2, string path3, ReadWriteLinesCallback3 callback) =>
        Rewrite([path1, path2, path3], lines => callback(lines[0], lines[1], lines[2]));

    public static void ReadWriteLines(string path1, string path2, string path3, string path4, ReadWriteLinesCallback4 callback) =>
        Rewrite([path1, path2, path3, path4], lines => callback(lines[0], lines[1], lines[2], lines[3]));

    public static void ReadWriteLines(string path1, string path2, string path3, string path4, string path5, ReadWriteLinesCallback5 callback) =>
        Rewrite([path1, path2, path3, path4, path5], lines => callback(lines[0], lines[1], lines[2], lines[3], lines[4]));

    /// <summary>The lines of each file by its path; no path may come twice.</summary>
    public static Dictionary<string, List<string>> MultiReadLines(string[] paths)
    {
        var files = new Dictionary<string, List<string>>();
        foreach (string path in paths)
        {
            files.Add(path, [.. File.ReadLines(path)]);
        }
        return files;
    }

    public static void MultiWriteLines(Dictionary<string, List<string>> files)
    {
        foreach ((string path, List<string> lines) in files)
        {
            File.WriteAllLines(path, lines);
        }
    }

    /// <summary>
    /// A path without doubled slashes and without "." and "..", which takes away the folder before it; where there is none, the path starts anew
    /// with a slash. The part up to "://" stays.
    /// </summary>
    public static string SanitiseUnixPath(string path)
    {
        if (string.IsNullOrWhiteSpace(path))
        {
            return path;
        }
        path = path.Trim();
        if (path is "../" or "/.." or "./" or "/.")
        {
            return "/";
        }
        int floor = path.IndexOf("://", StringComparison.Ordinal) is >= 0 and var scheme ? scheme + 3 : 0;
        var clean = new StringBuilder(path, 0, floor, path.Length);
        var folders = new Stack<int>();
        bool isAfterSlash = false;
        for (int i = floor; i < path.Length; i++)
        {
            if (path[i] != '/')
            {
                if (isAfterSlash)
                {
                    folders.Push(clean.Length);
                    clean.Append('/');
                    isAfterSlash = false;
                }
                clean.Append(path[i]);
            }
            else if (path.ContainsAt(i + 1, "../"))
            {
                clean.Length = folders.TryPop(out int start) ? start : floor;
                i += 2;
            }
            else if (path.ContainsAt(i + 1, "./"))
            {
                i++;
            }
            else
            {
                isAfterSlash = true;
            }
        }
        return clean.Append(isAfterSlash, '/').ToString() switch
        {
            var text when text.EndsWith("/..", StringComparison.Ordinal) => text[..(folders.Count > 1 ? folders.ElementAt(1) + 1 : floor)],
            var text when text.EndsWith("/.", StringComparison.Ordinal) => text[..^1],
            var text => text,
        };
    }

    private static void Rewrite(string[] paths, Action<List<string>[]> change)
    {
        Dictionary<string, List<string>> files = MultiReadLines(paths);
        change(Array.ConvertAll(paths, path => files[path]));
        MultiWriteLines(files);
    }
}
