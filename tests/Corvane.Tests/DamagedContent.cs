namespace Corvane.Tests;

/// <summary>Lets the game find its content with one file damaged, as long as this lives.</summary>
internal sealed class DamagedContent : IDisposable
{
    private readonly string m_shipped = Paths.Shipped, m_folder = Directory.CreateTempSubdirectory("damaged").FullName;

    /// <param name="file">One of the files of the content, or of a folder in it.</param>
    public DamagedContent(string file)
    {
        foreach (string path in Directory.GetFileSystemEntries(m_shipped))
        {
            Link(path, m_folder, file.Split('/')[0]);
        }
        foreach (string path in file.Contains('/') ? Directory.GetFiles(Path.Combine(m_shipped, file.Split('/')[0])) : [])
        {
            Link(path, Path.Combine(m_folder, file.Split('/')[0]), file.Split('/')[1]);
        }
        byte[] whole = File.ReadAllBytes(Path.Combine(m_shipped, file));
        File.WriteAllBytes(Path.Combine(m_folder, file), [.. whole[..(whole.Length / 2)], .. new byte[] { 0xFF, 0xFF, 0xFF, 0xFF, 0x07 }]);
        Paths.Shipped = m_folder;
    }

    public void Dispose()
    {
        Paths.Shipped = m_shipped;
        Directory.Delete(m_folder, recursive: true);
    }

    private static void Link(string path, string folder, string except)
    {
        string name = Path.GetFileName(path);
        if (name != except)
        {
            File.CreateSymbolicLink(Path.Combine(folder, name), path);
        }
        else if (Directory.Exists(path))
        {
            Directory.CreateDirectory(Path.Combine(folder, name));
        }
    }
}
