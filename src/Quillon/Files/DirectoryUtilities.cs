namespace Quillon;

public static class DirectoryUtilities
{
    /// <summary>Empties a folder and keeps it. Links in it go, and what they lead to stays.</summary>
    /// <param name="path">The folder.</param>
    /// <param name="recursive">Folders in it may hold something.</param>
    public static void Clear(string path, bool recursive = false)
    {
        foreach (DirectoryInfo inner in new DirectoryInfo(path).GetDirectories())
        {
            inner.Delete(recursive && inner.LinkTarget is null);
        }
        foreach (FileInfo file in new DirectoryInfo(path).GetFiles())
        {
            file.Delete();
        }
    }
}
