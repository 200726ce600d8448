/*
 * Remembers for one runner the track object it heads for; Forget drops that reference after the
 * base has reset its own fields.
 */
using Corvane.Race.Track;

namespace Corvane.Race.Ai;

public class TrackHitObject_Memory : Node_Memory
{
    /// <summary>What the racer drives to.</summary>
    public TrackObjectLocation? TrackObjectLocation { get; set; }

    public override void Forget()
    {
        base.Forget();
        TrackObjectLocation = null;
    }
}
