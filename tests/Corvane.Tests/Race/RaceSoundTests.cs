using Corvane.Race.Presentation;
using Corvane.Screens.Flow;
using Quillon;

namespace Corvane.Tests;

public sealed class RaceSoundTests
{
    [Fact]
    public void A_race_is_heard_from_the_countdown_to_the_results()
    {
        using var race = new RaceRunner();
        var heard = new List<float>();
        SoundOutput.Capture(samples => heard.AddRange(samples));
        race.Start(player: true, laps: 2);
        Assert.True(race.RunUntil(() => RaceRunner.Racers?.Characters.Count == 6, 10));
        RaceRunner.Racers.Characters.First(character => character.IsFriendlyDominant).SceneObject.AddComponent<AudioListener>();
        AudioSource mouth = Scenes.FindComponent<DriverVoices>()!.SceneObject.GetComponent<AudioSource>()!;
        var words = new HashSet<string>();
        race.RunUntil(() =>
        {
            words.Add(mouth.IsPlaying ? mouth.Clip!.Name : "");
            return RaceRunner.Session.GameState == Race.Net.Session.GameStateType.Finished;
        }, 200);
        Assert.True(race.RunUntil(() => Music().Intersect(["win", "lose"]).Any(), 15), "nothing tells how the race went");
        Assert.Contains("results", Music());

        if (Environment.GetEnvironmentVariable("RACE_SOUND") is { } path)
        {
            using FileStream file = File.Create(path);
            WaveFile.Write(file, [.. heard.Select(sample => (short)(sample * 32767))], 2);
        }
        Assert.Empty(race.Problems);
        Assert.Contains(words, word => word.EndsWith("_overtake", StringComparison.Ordinal));
        Assert.Contains(words, word => word.EndsWith("_cheer", StringComparison.Ordinal));
        Assert.InRange(heard.Max(Math.Abs), 0.2f, 0.95f);
    }

    [Fact]
    public void The_menus_have_their_music_before_and_after_a_race()
    {
        using var race = new RaceRunner();
        AppFlow.Instance!.OpenMenus();
        race.Frames(60);
        Assert.Contains("menu", Music());
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session?.IsRunning == true, 30));
        race.Frames(120);
        Assert.DoesNotContain("menu", Music());
        GameFlow.Instance!.LeaveRace();
        Assert.True(race.RunUntil(() => Music().Contains("menu"), 10));
    }

    /// <summary>What plays now.</summary>
    internal static string[] Music()
    {
        List<AudioSource> all = [];
        Scenes.FindComponents(includeInactive: false, all);
        return [.. all.Where(source => source.IsPlaying).Select(source => source.Clip.OrNull()?.Name ?? "")];
    }
}
