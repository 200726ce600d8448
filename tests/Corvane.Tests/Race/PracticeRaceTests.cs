using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Tests;

public class PracticeRaceTests
{
    [Fact]
    public void Six_racers_drive_from_the_grid_to_the_last_finisher()
    {
        using var race = new RaceRunner();
        race.Start();
        Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Starting, 12), "the race never began: " + string.Join("\n", race.Problems));
        int overtakings = 0;
        foreach (Character racer in RaceRunner.Racers.Characters)
        {
            racer.OnOvertakeCharacterIndex += _ => overtakings++;
        }
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 12));
        race.Frames(1);
        Assert.Equal(0, overtakings);
        bool ended = race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Finished, 300);
        string standing = string.Join("\n", RaceRunner.Racers.Characters.Select(c =>
            $"{c.Name} {RaceManager.Instance!.LapsCompleted(c.CharacterSessionIndex, true)} laps, {RaceWorldInformation.Instance!.GetCharacterDistanceFromEnd(c.CharacterSessionIndex):F0} m left, {c.CurrentSpeed:F1} m/s at {c.CurrentPosition}, place {c.SessionPlayer!.FinalPosition}, {(c.SessionPlayer.FinalTime - RaceRunner.Session.StartTimeMilliseconds) / 1000.0:F1} s"));
        TestContext.Current.TestOutputHelper?.WriteLine(standing);
        Assert.True(ended, standing);
        Assert.Empty(race.Problems);
        Assert.Equal([0, 1, 2, 3, 4, 5], RaceRunner.Session.Players.Select(player => player.FinalPosition).Order());
    }
}
