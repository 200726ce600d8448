namespace Corvane.Tests;

/// <summary>Lets the game find its content with one file damaged, as long as this lives.</summary>
internal sealed class DamagedContent : IDisposable
{
    private readonly string m_shipped = Paths.Shipped, m_folder = Directory.CreateTempSubdirectory("damaged").FullName;

    /// <param name="file">One of the files of the content, with the folders that lead to it.</param>
    public DamagedContent(string file)
    {
        string folder = "";
        foreach (string part in file.Split('/'))
        {
            foreach (string path in Directory.GetFileSystemEntries(Path.Combine(m_shipped, folder)))
            {
                Link(path, Path.Combine(m_folder, folder), part);
            }
            folder = Path.Combine(folder, part);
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
