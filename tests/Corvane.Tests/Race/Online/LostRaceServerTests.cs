using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Corvane.Screens.Race;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>A real race server that goes away: the player always reads why nothing moves, and gets out.</summary>
public sealed class LostRaceServerTests : ServerRace
{
    [Fact]
    public void A_race_goes_on_without_its_server_and_ends_when_that_never_comes_back()
    {
        StartRace(countdown: 500);
        Run(() => RaceRunner.Session.IsRunning);
        RaceDisconnectManager notice = Scenes.FindComponent<RaceDisconnectManager>()!;
        Character player = RaceRunner.Racers.Player!;
        player.AssignPowerup(Glimlet.ProjectileRocket, 1, instant: true, steal: false);

        Server.Races.DropAll();
        Run(() => RaceRunner.Session.Connection.Status == ConnectionBase.ConnectionStatus.LostButReconnecting);
        Vector3 place = player.CurrentPosition;
        Game.Press(KeyCode.Space);
        Assert.NotEqual(place, player.CurrentPosition);
        Assert.False(RaceRunner.Racers.Characters.First(racer => racer != player && racer.IsLocal).CollectPowerup(out _), "a box never says what is in it");
        Assert.Equal(Glimlet.ProjectileRocket, player.Params.PrimaryPowerup.GlimletId);
        Run(() => RaceRunner.Session.Connection.State == ConnectionBase.ConnectionStateType.Connected);
        WeaponManager.TriggerPowerup(player);                               // the server has yet to say what there is to fire
        Assert.Equal(Glimlet.ProjectileRocket, player.Params.PrimaryPowerup.GlimletId);
        RaceRunner.Session.PlayerFinished(0, RaceRunner.Session.FixedServerTimeMilliseconds);   // the server never says that it has heard of it
        Game.Frames(2);
        Assert.True(Scenes.FindComponent<GameplayHud>()!.IsThrough, "the display shows a race that the player has driven");
        StopServer();
        Run(() => !notice.IsTryingAgain && notice.Message.Value.Contains("not answer", StringComparison.Ordinal));
        Game.Frames(60);                                                    // on a busy machine the notice has come just now
        Game.Press(KeyCode.Escape);
        Assert.True(DialogSystem.Instance.Empty, "who has left the race is asked whether to leave it");
        Run(() => !GameFlow.Instance!.RaceFlowInProgress);
        Assert.False(AudioListener.Paused, "home is silent");
    }

    [Fact]
    public void The_last_seconds_of_a_race_are_counted()
    {
        StartRace(countdown: 500, longest: 12000);
        Run(() => RaceRunner.Session.IsRunning);
        ViewRaceRemainingTime display = Scenes.FindComponent<ViewRaceRemainingTime>()!;
        Run(() => display.GetComponent<CanvasGroup>()!.Alpha == 1);
        int first = display.SecondsShown;
        Run(() => display.SecondsShown == first - 1);
        StopServer();
    }

    [Fact]
    public void Who_comes_home_when_the_race_is_over_has_not_finished_in_any_game()
    {
        StartRace(countdown: 500, longest: 2000);
        Run(() => RaceRunner.Session.IsRunning);
        Session race = RaceRunner.Session;
        race.ReceivePlayerFinished(1, race.FixedServerTimeMilliseconds, finished: true);
        Run(() => race.GameState == Session.GameStateType.Finished);
        Assert.DoesNotContain(race.CurrentRunData.PlayerPositions, racer => racer.DidFinish);
        StopServer();
    }

    /// <summary>The race ends while his game is on its way back.</summary>
    [Fact]
    public void Whose_line_is_broken_when_the_race_ends_still_hears_how_it_ended()
    {
        StartRace(countdown: 500, longest: 2000);
        Run(() => RaceRunner.Session.IsRunning);
        Session race = RaceRunner.Session;
        Run(() => race.EndTimeMilliseconds != 0 && Server.Races.Now > race.EndTimeMilliseconds - 300);
        Server.Races.DropAll();
        Run(() => race.Connection.Status == ConnectionBase.ConnectionStatus.LostPermenantly);
        Assert.Equal((Session.GameStateType.Finished, 6), (race.GameState, race.CurrentRunData.PlayerPositions.Count()));
        StopServer();
    }

    /// <summary>The game's own time goes on by little in a frame that takes long.</summary>
    [Fact]
    public void On_a_slow_machine_laps_last_as_long_as_the_race()
    {
        StartRace(countdown: 500);
        Run(() => RaceRunner.Session.IsRunning);
        for (int i = 0; i < 10; i++)
        {
            GameHost.Current!.RunFrame(0.5);
        }
        Session race = RaceRunner.Session;
        Assert.Equal((race.FixedServerTimeMilliseconds - race.StartTimeMilliseconds) / 1000f, RaceManager.Instance!.GetLapTimeInSecs(0), 0.05f);
        StopServer();
    }

    [Fact]
    public void A_race_whose_line_breaks_on_the_grid_begins_all_the_same()
    {
        StartRace(countdown: 4000);
        Run(() => RaceRunner.Session.GameState == Session.GameStateType.Starting);
        StopServer();
        Run(() => RaceRunner.Session.Connection.Status == ConnectionBase.ConnectionStatus.LostButReconnecting);
        Vector3 grid = RaceRunner.Racers.Player!.CurrentPosition;
        Run(() => RaceRunner.Session.IsRunning);
        Game.Frames(30);
        Assert.NotEqual(grid, RaceRunner.Racers.Player.CurrentPosition);
    }
}
