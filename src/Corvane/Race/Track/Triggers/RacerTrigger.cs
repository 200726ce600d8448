using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>An unseen place on the track where something happens to racers that drive through it.</summary>
public abstract class RacerTrigger : Touchable
{
    public abstract void Trigger(Character character);
}
