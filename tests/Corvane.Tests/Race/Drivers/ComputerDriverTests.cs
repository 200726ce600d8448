using Corvane.Data.Courses;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Screens.Flow;
using Corvane.Ui.Feedback;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Tests;

public class ComputerDriverTests
{
    [Fact]
    public void Computer_drivers_race_well_on_every_course()
    {
        using var race = new RaceRunner();
        double scraped = 0;
        foreach (TrackDefinition track in TrackManager.OnOffer.ToArray())
        {
            (int frames, int scraping, int pads, int fired) = (0, 0, 0, 0);
            race.Start(track.SceneName, laps: 1, powerups: Enum.GetValues<Glimlet>());
            Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 12), track.SceneName);
            foreach (Character racer in RaceRunner.Racers.Characters)
            {
                racer.OnEffectTriggered += (effect, starts) => pads += effect == CharacterEffectType.CharacterDashPadding && starts ? 1 : 0;
                racer.OnWeaponTriggered += (_, _) => fired++;
            }
            bool ended = race.RunUntil(() =>
            {
                frames += RaceRunner.Racers.Characters.Count;
                scraping += RaceRunner.Racers.Characters.Count(racer => racer.Params.IsGrinding);
                return RaceRunner.Session.GameState == Session.GameStateType.Finished;
            }, 120);
            Assert.True(ended, $"not everybody reached the finish of {track.SceneName}");
            scraped += (double)scraping / frames / TrackManager.OnOffer.Count();

            // in a single lap a bend that all take side by side counts for much
            Assert.True(scraping < frames / 10, $"{track.SceneName}: drivers scrape along the edge for {100 * scraping / frames} % of the time");
            Assert.True(pads >= 3, $"{track.SceneName}: only {pads} dash pads taken");
            Assert.True(fired >= 4, $"{track.SceneName}: only {fired} power-ups fired");
            GameFlow.Instance!.LeaveRace();
            Assert.True(race.RunUntil(() => !GameFlow.Instance!.RaceFlowInProgress, 10));
        }
        Assert.True(scraped < 0.04, $"drivers scrape along the edge for {scraped:P0} of the time");
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void Rivals_keep_to_their_leader_and_the_leader_to_the_player()
    {
        using var race = new RaceRunner();
        race.Start(player: true, league: Tiers.Tier0);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        race.Frames(300);
        Character leader = RaceRunner.Racers.GetDominantPlayerForTeam(Team.TeamB)!;
        Character[] others = [.. RaceRunner.Racers.Characters.Where(racer => racer.IsOpponent && racer != leader)];
        (float leads, float follows) = (Pace(leader), Pace(others[0]));
        RaceRunner.Racers.Player!.Params.SetSpeed(120, CharacterParameters.SpeedOverrideType.Default, 6);
        others[0].Params.SetSpeed(5, CharacterParameters.SpeedOverrideType.Default, 4);
        race.Frames(300);

        Assert.True(Pace(leader) > leads + 0.02f, "the leader lets the player go");
        Assert.True(Pace(others[0]) > Math.Max(follows + 0.02f, Pace(others[1])), "who fell behind does not catch up");

        static float Pace(Character racer) => racer.Params.SpeedRubberbanding;
    }

    [Fact]
    public void A_driver_who_blocks_again_and_again_does_not_say_so_each_time()
    {
        using var race = new RaceRunner();
        var player = new Listener();
        QXEventDispatch.RegisterInterest("OnQueueFeedbackMessage", player);
        race.Start(player: true, drivers: [Characters.Zephro, Characters.Borlan, Characters.ClassicZephro]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Character blocker = RaceRunner.Racers.Characters.First(racer => racer.CharacterID == Characters.Borlan), rival = RaceRunner.Racers.Characters.First(racer => racer is { IsOpponent: true, IsDominant: false });
        for (int i = 0; i < 20; i++)
        {
            race.Frames(240);
            Vector3 behind = blocker.CurrentPosition - (Vector3.Transform(Vector3.UnitZ, blocker.CurrentRotation) * 12);
            rival.SetTransform(behind, blocker.CurrentRotation);
            rival.TrackMovementController.SnapToTrack(behind, blocker.CurrentRotation);
        }
        QXEventDispatch.UnregisterAllInterests(player);
        Assert.NotEmpty(player.Heard);
        Assert.All(player.Heard.GroupBy(static said => said.Driver, static said => said.Time), static times => Assert.All(times.Zip(times.Skip(1)), static two => Assert.True(two.Second - two.First >= 10)));
    }

    /// <summary>So many seconds at less than half the speed bring the player 40 or 300 m behind.</summary>
    [Theory]
    [InlineData(Tiers.Tier0, 9, true)]
    [InlineData(Tiers.Tier0, 1.2f, false)]
    [InlineData(Tiers.Tier5, 9, false)]
    public void In_the_first_leagues_the_rivals_leader_waits_for_who_falls_far_behind(Tiers league, float seconds, bool waits)
    {
        using var race = new RaceRunner();
        race.Start(player: true, league: league);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        race.Frames(60);
        Character leader = RaceRunner.Racers.GetDominantPlayerForTeam(Team.TeamB)!;
        float usual = leader.Params.SpeedRubberbanding;
        RaceRunner.Racers.Player!.Params.SetSpeed(20, CharacterParameters.SpeedOverrideType.Default, seconds);
        race.Frames((int)(seconds * 60) + 30);
        float slower = usual - leader.Params.SpeedRubberbanding;
        Assert.True(waits == slower > 0.05f, $"the leader is slower by {slower:P0}");
    }

    [Theory]
    [InlineData(Tiers.Tier0, false)]
    [InlineData(Tiers.Tier7, true)]
    public void In_the_upper_leagues_leaders_step_aside_for_slower_racers(Tiers league, bool stepsAside)
    {
        using var race = new RaceRunner();
        race.Start(player: true, league: league);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        race.Frames(60);
        Character leader = RaceRunner.Racers.Characters.First(racer => racer.IsOpponentDominant), slow = RaceRunner.Racers.Characters.First(racer => racer.IsOpponent && racer != leader);
        RoadFrame place = TracksLoader.Instance!.CurrentTrack!.Course!.Main.Frame(60);
        foreach ((Character racer, float ahead) in (ReadOnlySpan<(Character, float)>)[(leader, 0), (slow, 26)])
        {
            Vector3 there = place.Position + (place.Forward * ahead);
            racer.SetTransform(there, place.Rotation);
            racer.TrackMovementController.SnapToTrack(there, place.Rotation);
        }
        slow.Params.SetSpeed(20, CharacterParameters.SpeedOverrideType.Default, 3);
        float aside = 0;
        for (int i = 0; i < 90; i++)
        {
            race.Frames(1);
            aside = Math.Max(aside, Math.Abs(leader.CurrentPosition.X - place.Position.X));
        }
        Assert.True(stepsAside == aside > 1.5f, $"the leader moved {aside:F1} m aside");
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void In_higher_leagues_rivals_are_faster()
    {
        using var race = new RaceRunner();
        float[] paces = [.. new[] { Tiers.Tier0, Tiers.Tier4, Tiers.Tier10 }.Select(Pace)];
        Assert.True(paces[0] < paces[1] && paces[1] < paces[2], string.Join(' ', paces));

        float Pace(Tiers league)
        {
            race.Start(league: league);
            Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
            race.Frames(120);
            float pace = RaceRunner.Racers.GetDominantPlayerForTeam(Team.TeamB)!.Params.SpeedRubberbanding;
            GameFlow.Instance!.LeaveRace();
            Assert.True(race.RunUntil(() => !GameFlow.Instance!.RaceFlowInProgress, 10));
            return pace;
        }
    }

    private sealed class Listener
    {
        public List<(Characters Driver, double Time)> Heard { get; } = [];

        private void Event_OnQueueFeedbackMessage(FeedbackMessage message)
        {
            if (message is CharacterFeedbackMessage said)
            {
                Heard.Add((said.Character, Time.Now));
            }
        }
    }
}
