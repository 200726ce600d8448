using Corvane.Race.Simulation;
using RaceServerAPI;

namespace Corvane.Tests;

/// <summary>A racer that another game drives, of which nothing was heard for seconds.</summary>
public sealed class SilentRacerTests : IDisposable
{
    private readonly RaceRunner m_race = new();

    public void Dispose() => m_race.Dispose();

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    public void A_racer_goes_on_from_where_its_game_has_it_however_far_away(int seen, int told)
    {
        m_race.Start(player: true);
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Character racer = RaceRunner.Racers.Characters[1];
        RaceWorldInformation road = RaceWorldInformation.Instance!;
        PlayerSnapshot[] places = [new(), new()];
        float[] distances = new float[places.Length];
        for (int i = 0; i < places.Length; i++)
        {
            m_race.Frames(480);
            racer.SessionPlayer!.RequestSnapshot(places[i]);
            distances[i] = road.GetCharacterDistanceFromEnd(racer.CharacterSessionIndex);
        }
        ControllerNetworkSlave controller = racer.SceneObject.AddComponent<ControllerNetworkSlave>();
        controller.Initialise(racer);
        foreach (PlayerSnapshot place in (PlayerSnapshot[])[places[seen], places[seen], places[told]])
        {
            m_race.Frames(1);
            place.Time = RaceRunner.Session.FixedServerTimeMilliseconds;
            racer.SessionPlayer!.UpdateCharacter(place);
        }

        (Vector3 position, Quaternion rotation) = (racer.CurrentPosition, racer.CurrentRotation);
        Assert.True(controller.UpdatePosition(ref position, ref rotation, racer.TrackMovementController, 0.02f));
        racer.SetTransform(position, rotation);
        m_race.Frames(1);
        Assert.Equal(distances[told], road.GetCharacterDistanceFromEnd(racer.CharacterSessionIndex), tolerance: 5f);
    }

    /// <summary>Its player went while the race loaded. It neither scrapes along the road's edge nor leaves the others behind.</summary>
    [Fact]
    public void A_racer_of_which_nothing_was_ever_heard_drives_as_computers_do()
    {
        m_race.Start(player: true);
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Character racer = RaceRunner.Racers.Characters[1];
        ControllerNetworkSlave controller = racer.SceneObject.AddComponent<ControllerNetworkSlave>();
        controller.Initialise(racer);
        bool steers = false;
        for (int frame = 0; frame < 1800; frame++)
        {
            m_race.Frames(1);
            controller.UpdateTarget(racer.CurrentPosition, racer.CurrentRotation, racer.TrackMovementController, (float)RaceRunner.Frame);
            steers |= controller.SteeringAngle != 0;
        }
        Assert.True(steers);
        Assert.True(controller.Rubberbanding < -0.05f, "it does not wait for a player who touches no key");
    }
}
