using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>How racers come to the grid. Whatever happens to the show, everybody is seen once the race begins.</summary>
public class RaceStagingTests
{
    private static IEnumerable<bool> Seen(Team team) => RaceRunner.Racers.Characters.Where(racer => racer.SessionPlayer!.TeamID == team).Select(racer => racer.IsVisible);

    [Fact]
    public void The_rivals_come_to_the_grid_first_and_then_the_players_own_team()
    {
        using var race = new RaceRunner();
        race.Start(laps: 1, player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Starting, 30));
        Assert.DoesNotContain(true, RaceRunner.Racers.Characters.Select(racer => racer.IsVisible));
        Assert.True(race.RunUntil(() => Seen(Team.TeamB).All(seen => seen), 2));
        Assert.DoesNotContain(true, Seen(Team.TeamA));
        Assert.True(race.RunUntil(() => Seen(Team.TeamA).All(seen => seen), 2));
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 8));
        Assert.Null(Scenes.FindComponent<RaceIntroCamera>(includeInactive: true));
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void Who_hurries_on_sees_everybody_at_once()
    {
        using var race = new RaceRunner();
        race.Start(laps: 1, player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Starting, 30));
        race.ConnectDevices();
        race.Frames(4);
        DeviceInput.Key(KeyCode.Space, true);
        race.Frames(2);
        Assert.All(RaceRunner.Racers.Characters, racer => Assert.True(racer.IsVisible));
        race.Frames(240);
        Assert.All(RaceRunner.Racers.Characters, racer => Assert.True(racer.IsVisible));
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void A_show_that_ends_as_soon_as_it_begins_gives_the_camera_back()
    {
        using var race = new RaceRunner();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session is { IsRunning: true }, 30), string.Join('\n', race.Problems));
        race.Frames(2);
        CameraProxy own = CameraController.Instance!.MainProxy!, show = Scenes.FindComponent<CameraCarFollow>()!;
        CameraStateMachine.Instance!.SetState(CameraStates.CustomCamera, show);
        CameraStateMachine.Instance.SetState(CameraStates.Following);
        race.Frames(2);
        Assert.Same(own, CameraController.Instance.MainProxy);
    }
}
