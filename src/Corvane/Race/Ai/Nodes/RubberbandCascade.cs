using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>How much faster, as a share, a driver goes at a gap of so many metres.</summary>
public sealed class RubberbandCascade
{
    public float Distance;
    public float SpeedModifier;
}
