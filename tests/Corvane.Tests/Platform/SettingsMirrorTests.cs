using Corvane.Platform;
using Corvane.Screens.Flow;
using Quillon;

namespace Corvane.Tests;

/// <summary>Two machines of one player, one after the other, with a folder that both see.</summary>
public sealed class SettingsMirrorTests : IDisposable
{
    private readonly string m_before = Paths.Writable;
    private readonly string m_shared = Directory.CreateTempSubdirectory().FullName;
    private readonly string[] m_machines = [Directory.CreateTempSubdirectory().FullName, Directory.CreateTempSubdirectory().FullName];
    private readonly Dictionary<string, string> m_settings = [];

    public void Dispose() => Paths.Writable = m_before;

    [Fact]
    public void What_was_changed_last_is_found_on_the_other_machine_and_an_old_or_broken_copy_changes_nothing()
    {
        Assert.Equal("quiet fast", Play(0, "quiet", "fast"));
        Assert.Equal("quiet fast", Play(1));
        Assert.Equal("loud fast", Play(1, "loud"));
        Assert.Equal("loud fast", Play(0));

        // without the folder each goes its own way; then the later one wins
        Directory.Move(m_shared, m_shared + " away");
        Assert.Equal("quiet fast", Play(0, "quiet"));
        Assert.Equal("loud slow", Play(1, "loud", "slow"));
        Assert.False(Directory.Exists(m_shared));
        Directory.Move(m_shared + " away", m_shared);
        Assert.Equal("loud slow", Play(1));
        Assert.Equal("loud slow", Play(0));

        string copy = Assert.Single(Directory.GetFiles(m_shared));
        File.WriteAllText(copy, File.ReadAllText(copy)[..20]);
        Assert.Equal("loud slow", Play(0));
        Assert.Equal("loud slow", Play(1));

        // a version after which none could come
        File.WriteAllText(copy, """{"Version":9223372036854775807,"Values":{"volume":"broken","speed":"broken"}}""");
        Assert.Equal("loud fast", Play(0, "loud", "fast"));
        Assert.Equal("loud fast", Play(1));
    }

    [Fact]
    public void What_another_machine_changes_meanwhile_comes_with_the_next_save_and_the_own_change_stays()
    {
        Play(0, "quiet", "fast");
        QXPropertyStore save = Open(1);
        string copy = Assert.Single(Directory.GetFiles(m_shared));
        File.WriteAllText(copy, File.ReadAllText(copy).Replace("quiet", "loud").Replace("\"Version\":", "\"Version\":1"));
        m_settings["speed"] = "slow";
        QXPropertyStore.SaveImmediate();
        Assert.Equal("loud slow", Told());
        save.Shutdown();
        Assert.Equal("loud slow", Play(0));
    }

    /// <summary>Starts on a machine, changes settings, and ends with a save.</summary>
    private string Play(int machine, string? volume = null, string? speed = null)
    {
        QXPropertyStore save = Open(machine);
        m_settings["volume"] = volume ?? m_settings["volume"];
        m_settings["speed"] = speed ?? m_settings["speed"];
        QXPropertyStore.SaveImmediate();
        save.Shutdown();
        return Told();
    }

    private string Told() => $"{m_settings["volume"]} {m_settings["speed"]}";

    private QXPropertyStore Open(int machine)
    {
        Paths.Writable = m_machines[machine];
        var save = new QXPropertyStore(SaveKeeper.Key, 0, "Primary");
        QXPropertyStore.AddHandlers(
            (properties, _) => (m_settings["volume"], m_settings["speed"]) = (properties.AsString("volume"), properties.AsString("speed")),
            properties =>
            {
                properties.AddProperty("volume", m_settings["volume"]);
                properties.AddProperty("speed", m_settings["speed"]);
            });
        QXPropertyStore.Load();
        new SettingsMirror(m_shared, ["volume", "speed"]).Open(save);
        return save;
    }
}
