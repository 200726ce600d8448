using Corvane.Race.PowerUps;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Quillon;
using Tarvo.Enums;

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
        Assert.True(race.RunUntil(() => Music().Contains("results"), 20));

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

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_music_fades_behind_the_wipe_into_a_race_and_goes_on_if_none_comes_about(bool fails)
    {
        using var race = new RaceRunner();
        AppFlow.Instance!.OpenMenus();
        race.Frames(120);
        AudioSource menu = Sources().Single(source => source.IsPlaying && source.Clip.OrNull()?.Name == "menu");
        float usual = menu.Volume;
        race.Start(player: true);
        Assert.True(GameFlow.Instance!.IsWipeComing);
        race.Frames(15);
        Assert.InRange(menu.Volume, usual / 3, usual * 0.9f);
        if (fails)
        {
            QXEventDispatch.GenerateEvent("OnDisconnectWithNoReconnectIntent");
        }
        Assert.Equal(!fails, race.RunUntil(() => !menu.IsPlaying || menu.Clip!.Name != "menu", 3));
        Assert.Equal(fails ? usual : 1, menu.Volume, tolerance: 0.03);
    }

    [Fact]
    public void Engines_step_back_when_the_player_is_through()
    {
        using RaceRunner race = Begin();
        AudioMixer.SetFloat("sfxVolume", -80);
        AudioMixer.SetFloat("musicVolume", -80);
        foreach (AudioSource engine in Sources().Where(source => source.Clip.OrNull()?.Name.StartsWith("engine_", StringComparison.Ordinal) == true))
        {
            engine.Fader = "engines";
        }
        double before = Listen(race, 60);
        RaceWorldInformation.Instance!.FinishLine!.TriggerEndOfRace(RaceRunner.Racers.Player!);
        race.Frames(120);
        double after = Listen(race, 60);
        Assert.True(before > 0.001 && after < before / 4, $"{before} before, {after} after");
    }

    [Fact]
    public void Music_goes_on_in_the_pause()
    {
        using RaceRunner race = Begin();
        AudioMixer.SetFloat("sfxVolume", -80);
        AudioListener.Paused = true;
        race.Frames(2);
        Assert.True(Listen(race, 30) > 0.005);
    }

    /// <summary>Early enough to do something about it.</summary>
    [Theory]
    [InlineData(Glimlet.ProjectileHoming, 45)]
    [InlineData(Glimlet.ProjectileLaser, 20)]
    public void A_weapon_that_is_aimed_at_the_player_is_heard_a_second_before_it_strikes(Glimlet weapon, float behind)
    {
        using RaceRunner race = Begin();
        (Character player, double warned, double struck) = (RaceRunner.Racers.Player!, 0, 0);
        Character rival = RaceRunner.Racers.Characters.First(racer => racer.IsOpponentTo(player));
        player.Params.OnSpeedSet += (_, why) => struck = why == CharacterParameters.SpeedOverrideType.Damage && struck == 0 ? Time.Now : struck;
        float back = behind;
        foreach (Character racer in RaceRunner.Racers.Characters.Where(racer => racer != player).OrderBy(racer => racer != rival))
        {
            Vector3 place = player.CurrentPosition - (player.Transform.Forward * back);
            racer.SetTransform(place, player.CurrentRotation);
            racer.TrackMovementController.SnapToTrack(place, player.CurrentRotation);
            back += 15;
        }
        race.Frames(5);
        AudioMixer.SetFloat("sfxVolume", -80);
        AudioMixer.SetFloat("musicVolume", -80);
        UISoundEffectManager.Instance!.SceneObject.GetComponent<AudioSource>()!.Fader = "signals";
        rival.ClearPowerup(instant: true, steal: false);
        rival.AssignPowerup(weapon, 1, instant: true, steal: false);
        WeaponManager.TriggerPowerup(rival);
        Assert.True(race.RunUntil(() =>
        {
            warned = warned == 0 && Listen(race, 1) > 0.01 ? Time.Now : warned;
            return struck > 0;
        }, 8), "nothing strikes");
        Assert.True(warned > 0 && struck - warned >= 1, $"{struck - warned} s");
    }

    /// <summary>A race that has run for some seconds, with ears at the player.</summary>
    private static RaceRunner Begin()
    {
        var race = new RaceRunner();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session?.IsRunning == true, 30));
        race.Frames(240);
        RaceRunner.Racers.Player!.SceneObject.AddComponent<AudioListener>();
        return race;
    }

    /// <summary>How loud the next frames are: the mean of all samples' distance from silence.</summary>
    private static double Listen(RaceRunner race, int frames)
    {
        (double sum, long count) = (0, 0);
        SoundOutput.Capture(samples =>
        {
            foreach (float sample in samples)
            {
                sum += Math.Abs(sample);
            }
            count += samples.Length;
        });
        race.Frames(frames);
        SoundOutput.Capture(null);
        return sum / count;
    }

    /// <summary>What plays now.</summary>
    internal static string[] Music() => [.. Sources().Where(source => source.IsPlaying).Select(source => source.Clip.OrNull()?.Name ?? "")];

    private static List<AudioSource> Sources()
    {
        List<AudioSource> all = [];
        Scenes.FindComponents(includeInactive: false, all);
        return all;
    }
}
