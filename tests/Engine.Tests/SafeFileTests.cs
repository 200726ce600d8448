namespace Engine.Tests;

public sealed class SafeFileTests : IDisposable
{
    private readonly DirectoryInfo m_folder = Directory.CreateTempSubdirectory();

    private string Save => Path.Combine(m_folder.FullName, "save");

    public void Dispose() => m_folder.Delete(recursive: true);

    [Fact]
    public void Whoever_has_a_save_open_reads_the_old_one_to_its_end_while_it_is_replaced()
    {
        SafeFile.Replace(Save, "old"u8);
        using (var reader = new StreamReader(new FileStream(Save, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete)))
        {
            SafeFile.Replace(Save, "new and longer"u8);
            Assert.Equal("old", reader.ReadToEnd());
        }
        Assert.Equal("new and longer", File.ReadAllText(Save));
        Assert.Single(m_folder.GetFiles());
    }

    [Fact]
    public void What_something_else_holds_is_read_as_soon_as_it_is_free_and_never_written_over_unread()
    {
        SafeFile.Replace(Save, "won"u8);
        using (new FileStream(Save, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Assert.Throws<IOException>(() => SafeFile.Read(Save));
        }
        Assert.Throws<IOException>(() => SafeFile.Replace(Save, "nothing"u8));
        Assert.Equal("won"u8, SafeFile.Read(Save));
        SafeFile.Replace(Save, "more"u8);

        var held = new FileStream(Save, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        var release = new Thread(() =>                                      // other tests may keep all threads of the pool busy
        {
            Thread.Sleep(30);
            held.Dispose();
        });
        release.Start();
        Assert.Equal("more"u8, SafeFile.Read(Save));
        release.Join();
    }

    [Fact]
    public void Whoever_cannot_write_at_all_is_told_too()
    {
        int told = 0;
        void Count() => told++;
        SafeFile.OnFailed += Count;
        File.WriteAllText(Path.Combine(m_folder.FullName, "taken"), "no folder");
        Assert.ThrowsAny<IOException>(() => SafeFile.Replace(Path.Combine(m_folder.FullName, "taken", "save"), "won"u8));
        SafeFile.OnFailed -= Count;
        Assert.Equal(1, told);
    }
}
