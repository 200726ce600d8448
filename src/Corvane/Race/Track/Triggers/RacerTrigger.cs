using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>An unseen place on the track where something happens to racers that drive through it.</summary>
public abstract class RacerTrigger : Touchable<RacerTrigger>
{
    public abstract void Trigger(Character character);

    /// <summary>Racers look out only where the race knows of something.</summary>
    protected override void Start()
    {
        if (RaceScene.Road is { ChunksInitialised: true } road)
        {
            road.AddTrackObject(TrackObjectTypes.GameplayAction, this);
        }
    }
}
