using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>Marks where courses once limited the steering. Racers pass it unhindered; scenes that still have it go on loading.</summary>
public sealed class InputLimitTrigger : RacerTrigger
{
    public override void Trigger(Character character)
    {
    }
}
