namespace Quillon.Tests;

public sealed class PropertyStoreTests : IDisposable
{
    private const string Key = "Qv7pLx2wK9rB3nZ";

    private readonly Heard m_heard = new();
    private readonly string m_folder = Directory.CreateTempSubdirectory("store").FullName;

    public PropertyStoreTests() => Paths.Writable = m_folder;

    private string Primary => Path.Combine(m_folder, "Primary");

    private string Backup => Primary + "-backup";

    public void Dispose()
    {
        m_heard.Dispose();
        new QXPropertyStore(Key, 0, "Primary").Shutdown();
        Directory.Delete(m_folder, recursive: true);
    }

    [Fact]
    public void Values_come_back_whatever_they_hold()
    {
        QXPropertyStore store = OpenStore();
        QXPropertyStore.AddSaveHandler(_ => throw new InvalidOperationException("a bad owner"));
        QXPropertyStore.AddSaveHandler(properties => properties.AddProperty("Volume", 0.25f));
        store.AddProperty("Name", "two\r\nlines");
        store.AddProperty("Level", "seven");
        store.AddProperty("", "nobody");
        Assert.True(QXPropertyStore.Save());

        QXPropertyList read = OpenStore().ActiveProperties;
        Assert.Equal(("two lines", 0.25f, 3), (read.AsString("name"), read.AsFloat("VOLUME"), read.Properties.Count));
        Assert.Throws<FormatException>(() => read.AsInt("Level"));
    }

    [Fact]
    public void An_owner_that_cannot_read_its_value_harms_nobody_else()
    {
        QXPropertyStore store = OpenStore();
        store.AddProperty("Level", "seven");
        store.AddProperty("Volume", 3);
        QXPropertyStore.Save();
        int volume = 0;
        QXPropertyStore.AddLoadHandler((properties, _) => properties.AsInt("Level"), callIfLoaded: false);
        QXPropertyStore.AddLoadHandler((properties, _) => volume = properties.AsInt("Volume"), callIfLoaded: false);
        QXPropertyStore.Load();
        Assert.Equal(3, volume);
        Assert.True(QXPropertyStore.Save());
    }

    [Theory]
    [InlineData("cut", "whole", "2")]
    [InlineData("changed", "whole", "2")]
    [InlineData("missing", "whole", "2")]
    [InlineData("whole", "cut", "2")]
    [InlineData("cut", "changed", "")]
    [InlineData("empty", "missing", "")]
    public void The_newest_whole_file_counts_and_damaged_ones_are_kept(string primary, string backup, string expected)
    {
        QXPropertyStore store = OpenStore();
        for (int run = 1; run <= 2; run++)
        {
            store.AddProperty("Run", run);
            store.AddProperty("Text", new string('x', 200));
            QXPropertyStore.Save();
        }
        int damaged = Damage(Primary, primary) + (primary == "whole" ? 0 : Damage(Backup, backup));
        Assert.Equal(expected, OpenStore().GetPropertyValue("Run"));
        Assert.Equal(damaged, Directory.GetFiles(m_folder, "Unreadable*").Length);
    }

    [Fact]
    public void Saves_lie_side_by_side_and_wiping_takes_no_other_file()
    {
        QXPropertyStore store = OpenStore();
        store.AddProperty("Run", 1);
        QXPropertyStore.Save();
        Assert.True(store.TrySetPropertyValueOnSave("2", "Run", 5));
        File.WriteAllText(Path.Combine(m_folder, "My Primary.txt"), "mine");
        File.WriteAllText(Path.Combine(m_folder, "Unreadable 20260101 101112.1234567 Primary2"), "old");
        Assert.Equal(("1", "5"), (store.GetPropertyValue("Run"), store.GetPropertyValueFromSave("2", "Run")));
        Assert.Equal(["", "2"], store.GetAllSaveIdentifiers().Order());
        store.WipeAllSaveFiles();
        Assert.Equal(["My Primary.txt", "saving"], Directory.GetFiles(m_folder).Select(Path.GetFileName).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void Downloads_are_cleared_once_nobody_has_used_them_for_long_enough()
    {
        Assert.True(PlatformUtils.ClearCache());
        Directory.CreateDirectory(PlatformUtils.DownloadFolder);
        foreach ((string name, int age) in new[] { ("new", 10), ("old", 1000) })
        {
            string file = Path.Combine(PlatformUtils.DownloadFolder, name);
            File.WriteAllText(file, name);
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow.AddSeconds(-age));
        }
        Assert.True(PlatformUtils.ClearCache(500));
        Assert.Equal(["new"], Directory.GetFiles(PlatformUtils.DownloadFolder).Select(Path.GetFileName));
        Assert.True(PlatformUtils.ClearCache());
        Assert.Empty(Directory.GetFiles(PlatformUtils.DownloadFolder));
    }

    [Fact]
    public void Looking_at_another_save_puts_nothing_over_the_players()
    {
        QXPropertyStore store = OpenStore();
        store.AddProperty("Run", 1);
        QXPropertyStore.Save();
        store = new QXPropertyStore(Key, 0, "Primary");
        Assert.Equal("", store.GetPropertyValueFromSave("2", "Run"));
        Assert.False(QXPropertyStore.Save());
        QXPropertyStore.AddLoadHandler((_, _) => store.LoadFromIdentifier("2"));
        QXPropertyStore.Load();
        Assert.Equal(("1", ""), (store.GetPropertyValue("Run"), store.GetSaveIdentifier()));
    }

    [Fact]
    public void What_another_running_game_saved_is_kept()
    {
        QXPropertyStore mine = OpenStore(), others = OpenStore();
        others.AddProperty("Run", "theirs");
        Assert.True(QXPropertyStore.Save());
        Assert.True(mine.TrySetPropertyValueOnSave("", "Run", "mine"));
        File.Move(Assert.Single(Directory.GetFiles(m_folder, "Replaced*")), Path.Combine(m_folder, "Primary2"));
        Assert.Equal(("theirs", "mine"), (mine.GetPropertyValueFromSave("2", "Run"), OpenStore().GetPropertyValue("Run")));
    }

    /// <summary>A flipped bit that hits the checksum's line, or anything before it, must never pass for a whole file.</summary>
    [Fact]
    public void No_flipped_bit_goes_unnoticed_while_there_is_a_backup()
    {
        QXPropertyStore store = OpenStore();
        store.AddProperty("Run", 7);
        store.AddProperty("Coins", 1200);
        QXPropertyStore.Save();
        byte[] primary = File.ReadAllBytes(Primary), backup = File.ReadAllBytes(Backup);
        for (int bit = 0; bit < primary.Length * 8; bit++)
        {
            byte[] damaged = [.. primary];
            damaged[bit / 8] ^= (byte)(1 << (bit % 8));
            File.WriteAllBytes(Primary, damaged);
            File.WriteAllBytes(Backup, backup);
            QXPropertyList read = OpenStore().ActiveProperties;
            Assert.Equal(("7", "1200"), (read.AsString("Run"), read.AsString("Coins")));
        }
    }

    [Fact]
    public void Two_games_that_save_at_once_lose_neither_version()
    {
        var games = new[] { new QXSaveMethodEncrypted(Key, "Primary"), new QXSaveMethodEncrypted(Key, "Primary") };
        Array.ForEach(games, game => game.SaveData(QXPropertyStore.FileType.Primary, "first", ""));
        using var start = new Barrier(2);
        for (int round = 0; round < 30; round++)
        {
            string[] versions = [$"one {round}", $"two {round}"];
            Parallel.For(0, 2, i =>
            {
                start.SignalAndWait();
                Assert.True(games[i].SaveData(QXPropertyStore.FileType.Primary, versions[i], ""));
            });
            string[] kept = [.. Directory.GetFiles(m_folder).Select(file => ReadBack(file))];
            Assert.All(versions, version => Assert.Contains(version, kept));
        }
    }

    [Fact]
    public void A_game_that_hangs_while_it_saves_does_not_keep_others_from_it()
    {
        QXPropertyStore store = OpenStore();
        store.AddProperty("Run", 1);
        using (new FileStream(Path.Combine(m_folder, "saving"), FileMode.Create, FileAccess.ReadWrite, FileShare.None))
        {
            Assert.True(QXPropertyStore.Save());
        }
        Assert.Equal("1", OpenStore().GetPropertyValue("Run"));
    }

    /// <summary>Older versions wrote no checksum: such a save is read, unless there is a backup that has one.</summary>
    [Theory]
    [InlineData(false, "older")]
    [InlineData(true, "newer")]
    public void A_save_without_a_checksum_counts_when_nothing_better_is_there(bool hasBackup, string expected)
    {
        QXPropertyStore store = OpenStore();
        store.AddProperty("Run", "newer");
        QXPropertyStore.Save();
        var method = new QXSaveMethodEncrypted(Key, "Primary");
        string[] lines = method.LoadData(QXPropertyStore.FileType.Primary, "")!.Replace("newer", "older", StringComparison.Ordinal).TrimEnd('\0', '\n').Split('\n');
        method.SaveData(QXPropertyStore.FileType.Primary, string.Join('\n', lines[..^1]) + "\n", "");
        if (!hasBackup)
        {
            File.Delete(Backup);
        }
        Assert.Equal(expected, OpenStore().GetPropertyValue("Run"));
    }

    private string ReadBack(string file)
    {
        string copy = Path.Combine(m_folder, "Primaryread");
        File.Copy(file, copy);
        string text = new QXSaveMethodEncrypted(Key, "Primary").LoadData(QXPropertyStore.FileType.Primary, "read")?.TrimEnd('\0') ?? "";
        File.Delete(copy);
        return text;
    }

    private static QXPropertyStore OpenStore()
    {
        var store = new QXPropertyStore(Key, 0, "Primary");
        store.LoadFromIdentifier("");
        return store;
    }

    /// <summary>Returns how many files are there to be kept.</summary>
    private static int Damage(string path, string how)
    {
        byte[] file = File.ReadAllBytes(path);
        switch (how)
        {
            case "missing": File.Delete(path); return 0;
            case "whole": return 0;
            case "cut": file = file[..^32]; break;
            case "changed": file[^40] ^= 1; break;
            case "empty": file = []; break;
        }
        File.WriteAllBytes(path, file);
        return 1;
    }
}
