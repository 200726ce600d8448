using Corvane.Data;
using Corvane.Platform;
using Corvane.Screens.Flow;
using Quillon;

namespace Corvane.Tests;

/// <summary>Two machines of one player with a folder that both see.</summary>
public sealed class SavedGameTests : IDisposable
{
    private readonly string m_before = Paths.Writable;
    private readonly string m_shared = Directory.CreateTempSubdirectory().FullName;
    private readonly GameCenterSaveGame m_desk, m_laptop;

    public SavedGameTests() => (m_desk, m_laptop) = (new GameCenterSaveGame(m_shared, "desk"), new GameCenterSaveGame(m_shared, "laptop"));

    public void Dispose() => Paths.Writable = m_before;

    [Fact]
    public void Data_that_nobody_needs_any_more_leaves_the_save_too()
    {
        Paths.Writable = Directory.CreateTempSubdirectory().FullName;
        var save = new QXPropertyStore(SaveKeeper.Key, 0, "Primary");
        DataStore.Initialise();
        QXPropertyStore.Load();
        DataStore.Store([1, 2], "old", 7);
        QXPropertyStore.SaveImmediate();
        Assert.Equal("AQI=", save.GetPropertyValue("DataStoreDataold"));
        DataStore.Drop("old");
        QXPropertyStore.SaveImmediate();
        Assert.Equal("", save.GetPropertyValue("DataStoreDataold"));
        save.Shutdown();
    }

    [Fact]
    public void Each_machine_keeps_a_copy_of_a_name_until_the_player_says_which_one_counts()
    {
        m_desk.SaveGameData("../before the cup", "old");
        m_desk.SaveGameData("../before the cup", "of the desk");
        m_desk.SaveGameData("other", "another");
        Assert.Empty(m_laptop.GetConflictingSavedGames("../before the cup"));
        SavedGame found = m_laptop.FetchSavedGames().Single(game => game.Name == "../before the cup");
        Assert.Equal(("desk", "of the desk"), (found.DeviceName, m_laptop.LoadGameData(found)));

        m_laptop.SaveGameData("../before the cup", "of the laptop");
        IReadOnlyList<SavedGame> several = m_desk.GetConflictingSavedGames("../before the cup");
        Assert.Equal(["laptop", "desk"], several.Select(game => game.DeviceName));
        Assert.NotNull(m_desk.ResolveConflictingSavedGames("of both", several));
        Assert.Equal("of both", m_laptop.LoadGameData(m_laptop.FetchSavedGames().Single(game => game.Name == "../before the cup")));

        Assert.True(m_laptop.DeleteSavedGame("../before the cup"));
        Assert.Equal("other", Assert.Single(m_desk.FetchSavedGames()).Name);
    }

    [Fact]
    public void A_damaged_copy_counts_as_none_and_a_folder_that_is_not_there_gets_none_in_its_place()
    {
        SavedGame kept = m_desk.SaveGameData("cup", "a long text")!;
        string file = Assert.Single(Directory.GetFiles(m_shared, "*", SearchOption.AllDirectories));
        File.WriteAllText(file, File.ReadAllText(file)[..40]);
        Assert.Null(m_desk.LoadGameData(kept));
        Assert.Empty(m_desk.FetchSavedGames());
        Directory.Delete(m_shared, recursive: true);
        Assert.Null(m_desk.SaveGameData("cup", "text"));
        Assert.Empty(m_desk.FetchSavedGames());
        Assert.False(Directory.Exists(m_shared));
    }

    [Fact]
    public void A_save_goes_to_another_machine_as_a_text_that_only_the_game_reads()
    {
        string volume = "quiet";
        QXPropertyStore save = Open();
        string copy = save.Export();
        Assert.DoesNotContain("quiet", copy, StringComparison.Ordinal);
        save.Shutdown();

        volume = "loud";
        save = Open();
        foreach (string other in new[] { "", "no copy", copy[..^8], Convert.ToBase64String(new byte[64]) })
        {
            Assert.False(save.Import(other));
        }
        Assert.Equal("loud", volume);
        Assert.True(save.Import(copy));
        Assert.Equal("quiet", volume);
        volume = "";
        QXPropertyStore.Load();
        Assert.Equal("quiet", volume);
        save.Shutdown();

        QXPropertyStore Open()
        {
            Paths.Writable = Directory.CreateTempSubdirectory().FullName;
            var store = new QXPropertyStore(SaveKeeper.Key, 0, "Primary");
            QXPropertyStore.AddHandlers(
                (properties, isNew) => volume = isNew ? volume : properties.AsString("volume"),
                properties => properties.AddProperty("volume", volume));
            QXPropertyStore.Load();
            QXPropertyStore.SaveImmediate();
            return store;
        }
    }
}
