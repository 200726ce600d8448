/*
 * Clears a temporary folder that holds a subfolder, a link to a folder and a link to a file, and
 * checks that the second folder, where both links lead, keeps its file.
 */
namespace Quillon.Tests;

public sealed class DirectoryTests : IDisposable
{
    private readonly DirectoryInfo m_folder = Directory.CreateTempSubdirectory(), m_elsewhere = Directory.CreateTempSubdirectory();

    public void Dispose()
    {
        m_folder.Delete(recursive: true);
        m_elsewhere.Delete(recursive: true);
    }

    [Fact]
    public void Emptying_a_folder_takes_links_away_and_leaves_what_they_lead_to()
    {
        string kept = Path.Combine(m_elsewhere.FullName, "kept");
        File.WriteAllText(kept, "");
        File.WriteAllText(Path.Combine(m_folder.CreateSubdirectory("inner").FullName, "file"), "");
        Directory.CreateSymbolicLink(Path.Combine(m_folder.FullName, "folder"), m_elsewhere.FullName);
        File.CreateSymbolicLink(Path.Combine(m_folder.FullName, "file"), kept);
        // A recursive clear that followed the folder link would delete "kept", so links must be
        // removed as entries and not entered.
        DirectoryUtilities.Clear(m_folder.FullName, recursive: true);
        Assert.Empty(m_folder.GetFileSystemInfos());
        Assert.True(File.Exists(kept));
    }
}
