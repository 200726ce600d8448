namespace Quillon.Files;

/// <summary>Files that are either as they were or wholly new, whatever happens while they are written. Nobody but their owner can read them.</summary>
public static class SafeFile
{
    private const string UnfinishedEnding = ".new";

    private static readonly TimeSpan s_longestWrite = TimeSpan.FromMinutes(1);

    /// <summary>Comes when something could not be written, before whoever wanted it is told.</summary>
    public static event Action? OnFailed;

    /// <summary>Replaces a file. It is written beside the old one under a name of this program's own, has reached the disk, and then takes its place at once.</summary>
    public static void Replace(string path, ReadOnlySpan<byte> content)
    {
        string beside = $"{path}.{Environment.ProcessId}{UnfinishedEnding}";
        try
        {
            DeleteLeftOvers(Directory.CreateDirectory(Path.GetDirectoryName(path)!));
            using (FileStream file = Open(beside, FileMode.Create))
            {
                file.Write(content);
                file.Flush(flushToDisk: true);
            }
            File.Move(beside, path, overwrite: true);
        }
        catch
        {
            File.Delete(beside);
            OnFailed?.Invoke();
            throw;
        }
    }

    /// <summary>Adds to the end of a file, at once: a program that is killed has lost nothing, but a computer that fails may leave half of what was added.</summary>
    public static void Append(string path, ReadOnlySpan<byte> content)
    {
        using FileStream file = Open(path, FileMode.Append);
        file.Write(content);
    }

    private static FileStream Open(string path, FileMode mode)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
        {
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        }
        return new FileStream(path, options);
    }

    /// <summary>Deletes what programs that ended while they wrote have left.</summary>
    private static void DeleteLeftOvers(DirectoryInfo folder)
    {
        foreach (FileInfo left in folder.EnumerateFiles("*" + UnfinishedEnding))
        {
            if (DateTime.UtcNow - left.LastWriteTimeUtc > s_longestWrite)
            {
                left.Delete();
            }
        }
    }
}
