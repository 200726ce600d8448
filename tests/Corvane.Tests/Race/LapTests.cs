using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Tests;

/// <summary>How far racers have come.</summary>
public sealed class LapTests : IDisposable
{
    private readonly RaceRunner m_game = new();

    public void Dispose() => m_game.Dispose();

    /// <summary>Late news put back racers that another game drives, also over the line. One that seemed to be a lap ahead drew the player on as nothing else does.</summary>
    [Fact]
    public void Who_crosses_the_line_twice_for_the_same_lap_is_no_lap_ahead()
    {
        m_game.Start();
        Assert.True(m_game.RunUntil(() => RaceRunner.Session.IsRunning, 30));
        Character racer = RaceRunner.Racers.Characters[0];
        (Vector3 grid, Quaternion direction) = (racer.CurrentPosition, racer.CurrentRotation);
        Assert.True(m_game.RunUntil(() => Driven() > 30, 10));

        racer.SetTransform(grid, direction);
        racer.TrackMovementController.SnapToTrack(grid, direction);
        m_game.Frames(2);
        Assert.InRange(Driven(), -30, 0);
        Assert.True(m_game.RunUntil(() => Driven() > 0, 10));
        Assert.InRange(Driven(), 0, 10);

        float Driven() => RaceWorldInformation.Instance!.GetCharacterCurrentDistance(racer.CharacterSessionIndex);
    }

    /// <summary>The race would be over after its first lap if that counted again in the next frame.</summary>
    [Fact]
    public void A_fault_in_what_is_told_of_a_lap_costs_no_other()
    {
        m_game.Start(laps: 3);
        Assert.True(m_game.RunUntil(() => RaceRunner.Session.IsRunning, 30));
        RaceManager.Instance!.OnLapCompleted += _ => throw new InvalidOperationException("the card of the lap is missing");
        Assert.True(m_game.RunUntil(() => m_game.Problems.Count > 0, 60));
        m_game.Frames(10);
        Assert.Equal(1, RaceManager.Instance.LapsCompleted(RaceRunner.Session.PlayerIndex));
    }

    /// <summary>On a slow machine several come in within one frame. With its time they would all have the same, and the places of their numbers.</summary>
    [Fact]
    public void Times_are_taken_on_the_line_between_two_frames()
    {
        m_game.Start(laps: 1);
        Assert.True(m_game.RunUntil(() => RaceRunner.Session.IsRunning, 30));
        Session session = RaceRunner.Session;
        Dictionary<int, double> expected = [];
        while (session.CurrentRunData.PlayerPositions.Count < 4)
        {
            foreach (Character racer in RaceRunner.Racers.Participants.Where(racer => !racer.SessionPlayer!.FinishedRace))
            {
                double left = RaceWorldInformation.Instance!.GetCharacterDistanceFromEnd(racer.CharacterSessionIndex) / racer.CurrentSpeed;
                expected[racer.CharacterSessionIndex] = session.ServerTimeMilliseconds + (1000 * left);
            }
            GameHost.Current!.RunFrame(0.1);
        }
        Assert.All(session.CurrentRunData.PlayerPositions, racer => Assert.InRange(racer.FinishTime - expected[racer.PlayerIndex], -10, 10));
    }
}
