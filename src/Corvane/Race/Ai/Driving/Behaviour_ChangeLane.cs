using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>Changes into a free lane, whatever stands in the racer's own.</summary>
public sealed class Behaviour_ChangeLane : Behaviour_AvoidObjects
{
    protected override bool ShouldSteerTowardsPath(AIMemory memory, bool checkLeftSideFirst)
    {
        var own = (AvoidObject_Memory)MemoryOf(memory);
        return RunnerLocation(memory) is { } location && TryFindFreeLane(location, checkLeftSideFirst, own.ClearPath);
    }
}
