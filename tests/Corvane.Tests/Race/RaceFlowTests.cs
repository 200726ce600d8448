using Corvane.Platform.Metrics;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Corvane.Screens.Race;
using Corvane.Ui.Framework;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Races in a row, broken off, paused and repeated: each must begin as if it were the first.</summary>
public class RaceFlowTests
{
    private static readonly Session.GameStateType[] s_moments = [Session.GameStateType.Loading, Session.GameStateType.Starting, Session.GameStateType.Running];

    private static GameFlow Flow => GameFlow.Instance!;

    [Fact]
    public void Races_follow_one_another_and_leave_nothing_behind()
    {
        using var race = new RaceRunner();
        race.Start(laps: 1);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        int objects = RaceRunner.CountObjects();
        for (int round = 0; round < 4; round++)
        {
            Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Finished, 120));
            Assert.Equal([0, 1, 2, 3, 4, 5], RaceRunner.Session.Players.Select(player => player.FinalPosition).Order());
            Session last = RaceRunner.Session;
            Flow.RestartRace();
            Assert.True(race.RunUntil(() => SessionManager.CurrentSession is { IsRunning: true } next && next != last, 30));
            Assert.All(RaceRunner.Session.Players, player => Assert.False(player.FinishedRace));
            Assert.Equal(objects, RaceRunner.CountObjects());
        }
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void A_race_can_be_left_at_any_moment_and_another_one_begun()
    {
        using var race = new RaceRunner();
        var reports = new List<MetricsEvent>();
        MetricsCollector.Collected += Hear;
        foreach (Session.GameStateType moment in s_moments)
        {
            race.Start(laps: 1);
            Assert.True(race.RunUntil(() => RaceRunner.Session.GameState >= moment, 30));
            race.Frames(2);
            Flow.LeaveRace();
            Assert.True(race.RunUntil(() => !Flow.RaceFlowInProgress, 10));
            Assert.Null(SessionManager.CurrentSession);
            Assert.Null(RaceCharactersManager.Instance);
        }
        MetricsCollector.Collected -= Hear;
        Assert.Equal(["race_start", "race_complete", "race_start", "race_complete"], reports.Select(told => told.EventName));
        string[] races = [.. reports.Select(told => told is MetricsEvent.RaceStart start ? start.RaceID : ((MetricsEvent.RaceComplete)told).RaceID)];
        Assert.Equal((races[0], races[2], 2), (races[1], races[3], races.Distinct().Count()));
        Assert.All(reports.OfType<MetricsEvent.RaceComplete>(), told => Assert.Equal((6, 2, true, null), (told.PlayerFinishPosition, told.TeamFinishPosition, told.DidNotFinish, told.TimeBehindLeader)));
        race.Start(laps: 1);
        Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Finished, 150));
        Assert.Empty(race.Problems);

        void Hear(MetricsEvent told) => reports.AddRange(told is MetricsEvent.RaceStart or MetricsEvent.RaceComplete ? [told] : []);
    }

    /// <summary>The picture would be black for a moment: the road has gone, and no page of the menus is open.</summary>
    [Fact]
    public void Nothing_is_seen_between_a_race_and_the_one_that_is_run_again()
    {
        using var race = new RaceRunner();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Flow.RestartRace();
        Assert.True(race.RunUntil(() => !Flow.IsWipeComing, 5));
        for (; !Flow.RaceInProgress; race.Frames(1))
        {
            Assert.True(IsShown(OverlayPageIdentifier.track_unloading_blocker) || IsShown(OverlayPageIdentifier.battle_roster));
        }
        Assert.Empty(race.Problems);

        static bool IsShown(OverlayPageIdentifier page) => OverlaySystem.Instance.IsOpen(page) && !OverlaySystem.Instance.IsPendingOpen(page);
    }

    /// <summary>The race goes on while its display fades. Its results would lie over the menus, and lead nowhere.</summary>
    [Fact]
    public void Whoever_crosses_the_line_on_the_way_out_sees_no_results()
    {
        using var race = new RaceRunner();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Flow.LeaveRace();
        Assert.True(race.RunUntil(() => !OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.race_HUD), 5));
        RaceWorldInformation.Instance!.FinishLine!.TriggerEndOfRace(RaceRunner.Racers.Player!);
        Assert.True(race.RunUntil(() => !Flow.RaceFlowInProgress, 10));
        Assert.False(OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.race_positions));
        Assert.Empty(race.Problems);
    }

    [Theory]
    [InlineData(RaceMode.Team2P)]
    [InlineData(RaceMode.TimeTrial1P)]
    public void Whoever_pauses_as_he_crosses_the_line_sees_the_results_and_the_race_goes_on(RaceMode mode)
    {
        using var race = new RaceRunner();
        race.Start(player: true, mode: mode);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Scenes.FindComponent<RacePausing>()!.Action_OnGamePause();
        Assert.True(DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.pause));
        RaceWorldInformation.Instance!.FinishLine!.TriggerEndOfRace(RaceRunner.Racers.Player!);
        race.Frames(60);
        Assert.Equal((true, true, false), (DialogSystem.Instance.Empty, OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.race_positions), TimeScaler.IsTimePaused()));
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void A_key_ends_the_intro_and_the_racers_are_counted_in_at_once()
    {
        using var race = new RaceRunner();
        race.Start(laps: 1, player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Starting, 30));
        race.ConnectDevices();
        race.Frames(30);
        Assert.Equal(CameraStates.CustomCamera, CameraStateMachine.Instance!.GetState);
        DeviceInput.Key(KeyCode.Space, true);
        race.Frames(2);
        Assert.Equal(CameraStates.Following, CameraStateMachine.Instance!.GetState);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 4.5));
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void Leaving_the_window_stops_the_race_and_coming_back_lets_it_go_on()
    {
        using var race = new RaceRunner();
        race.Start(laps: 1, player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Starting, 30));
        race.Focus(false);
        race.Frames(600);
        Assert.Equal(Session.GameStateType.Starting, RaceRunner.Session.GameState);
        race.Focus(true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 10));
        race.Frames(120);
        race.Focus(false);
        race.Frames(5);
        Vector3 place = RaceRunner.Racers.Player!.CurrentPosition;
        long time = RaceRunner.Session.RunningTimeMilliseconds;
        race.Focus(true);
        race.Frames(120);
        Assert.Equal((place, time), (RaceRunner.Racers.Player!.CurrentPosition, RaceRunner.Session.RunningTimeMilliseconds));
        QXEventDispatch.GenerateEvent("OnStartRaceCountdown", true);
        race.Frames(5 * 60);
        Assert.NotEqual(place, RaceRunner.Racers.Player!.CurrentPosition);
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void The_same_seed_gives_the_same_race()
    {
        Assert.Equal(Run(), Run());

        static string Run()
        {
            using var race = new RaceRunner();
            Rng.Shared.Seed(7);
            race.Start(laps: 1);
            Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Finished, 150));
            return string.Join(' ', RaceRunner.Racers.Characters.Select(racer => $"{racer.SessionPlayer!.FinalTime} {racer.CurrentPosition}"));
        }
    }

    [Fact]
    public void Two_racers_that_finish_in_one_frame_both_count()
    {
        using var race = new RaceRunner();
        race.Start(laps: 1);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        race.Frames(60);
        long now = RaceRunner.Session.FixedServerTimeMilliseconds;
        RaceRunner.Session.PlayerFinished(4, now);
        RaceRunner.Session.PlayerFinished(2, now);
        race.Frames(1);
        Assert.Equal([2, 4], RaceRunner.Session.CurrentRunData.PlayerPositions.Select(record => record.PlayerIndex));
    }

    /// <summary>After a lap, all sounds are loaded. What remains are rare events, such as a ring taken, and the digits of the clock.</summary>
    [Fact]
    public void A_running_race_allocates_next_to_nothing()
    {
        const int frames = 1200, lap = 3000;
        using var race = new RaceRunner();
        race.Start();
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        race.Frames(lap);
        long before = GC.GetAllocatedBytesForCurrentThread();
        race.Frames(frames);
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / frames, 0, 1000);
    }

    [Fact]
    public void The_diagnostics_tell_how_smooth_the_last_race_was()
    {
        using var race = new RaceRunner();
        race.Start(player: true, laps: 1);
        Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Finished, 150));
        QXDeveloperDiagnostics.RequestDiagnostics();
        Assert.InRange(QXDeveloperDiagnostics.CurrentDiagnostics["FPS"].Split(' ').Length, 9, 10);
    }
}
