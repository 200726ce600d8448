namespace Quillon.Files;

/// <summary>Files that are either as they were or wholly new, whatever happens while they are written.</summary>
public static class SafeFile
{
    /// <summary>Replaces a file. It is written beside the old one under a name of this program's own, has reached the disk, and then takes its place at once.</summary>
    public static void Replace(string path, ReadOnlySpan<byte> content)
    {
        string beside = $"{path}.{Environment.ProcessId}.new";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            using (var file = new FileStream(beside, FileMode.Create, FileAccess.Write))
            {
                file.Write(content);
                file.Flush(flushToDisk: true);
            }
            File.Move(beside, path, overwrite: true);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }
}
