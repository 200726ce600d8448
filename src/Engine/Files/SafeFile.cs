using System.Collections.Concurrent;

namespace Engine;

/// <summary>Files that are either as they were or wholly new, whatever happens while they are written. Nobody but their owner can read them.</summary>
public static class SafeFile
{
    private const int Attempts = 5;
    private const string UnfinishedEnding = ".new";

    private static readonly TimeSpan s_firstPause = TimeSpan.FromMilliseconds(20), s_longestWrite = TimeSpan.FromMinutes(1);

    /// <summary>What something else held as long as this program wanted to read it.</summary>
    private static readonly ConcurrentDictionary<string, bool> s_unread = [];

    /// <summary>Comes when something vital could not be written, before whoever wanted it is told.</summary>
    public static event Action? OnFailed;

    /// <summary>Reads a file, with up to five tries if something else holds it for a moment, such as a virus scanner. What is still held then is not replaced until it was read.</summary>
    public static byte[] Read(string path)
    {
        TimeSpan pause = s_firstPause;
        for (int attempt = 1; ; attempt++, pause *= 2)
        {
            try
            {
                byte[] content = File.ReadAllBytes(path);
                s_unread.TryRemove(path, out _);
                return content;
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException && File.Exists(path))
            {
                if (attempt == Attempts)
                {
                    if (failure is IOException)
                    {
                        s_unread[path] = true;
                    }
                    throw;
                }
            }
            Thread.Sleep(pause);
        }
    }

    /// <summary>Replaces a file. It is written beside the old one under a name of its own, has reached the disk, and then takes its place at once.</summary>
    /// <param name="isVital">Whether the player would miss it.</param>
    public static void Replace(string path, ReadOnlySpan<byte> content, bool isVital = true)
    {
        string beside = $"{path}.{Path.GetRandomFileName()}{UnfinishedEnding}";
        try
        {
            if (s_unread.ContainsKey(path) && File.Exists(path))
            {
                throw new IOException($"'{path}' could not be read and may hold something of worth");
            }
            DeleteLeftOvers(path);
            using (FileStream file = Open(beside, FileMode.Create))
            {
                file.Write(content);
                file.Flush(flushToDisk: true);
            }
            File.Move(beside, path, overwrite: true);
        }
        catch
        {
            if (isVital)
            {
                OnFailed?.Invoke();
            }
            if (File.Exists(beside))
            {
                File.Delete(beside);
            }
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

    /// <summary>Deletes what programs that ended while they wrote this file have left. The folder may hold others' files, too.</summary>
    private static void DeleteLeftOvers(string path)
    {
        foreach (FileInfo left in Directory.CreateDirectory(Path.GetDirectoryName(path)!).EnumerateFiles(Path.GetFileName(path) + ".*" + UnfinishedEnding))
        {
            if (DateTime.UtcNow - left.LastWriteTimeUtc > s_longestWrite)
            {
                left.Delete();
            }
        }
    }
}
