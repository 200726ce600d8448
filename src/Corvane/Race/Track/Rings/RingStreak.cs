/*
 * Groups rings round a fixed centre, so that one distance test can leave out the whole file.
 */
using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>A file of rings along the road.</summary>
public sealed class RingStreak
{
    private readonly Vector3 m_centre;

    public RingStreak(Ring[] rings)
    {
        // The array must hold at least one ring.
        RingPoints = rings;
        (Vector3 low, Vector3 high) = (rings[0].Position, rings[0].Position);
        foreach (Ring ring in rings)
        {
            (low, high) = (Vector3.Min(low, ring.Position), Vector3.Max(high, ring.Position));
        }
        // The middle of the box, not the mean: rings at x 0, 1 and 10 give 5.
        m_centre = (low + high) / 2;
    }

    public Ring[] RingPoints { get; }

    public bool IsNear(Vector3 position)
    {
        float farthest = Settings.Instance.StreakCullDistance;
        return Vector3.DistanceSquared(m_centre, position) < farthest * farthest;
    }
}
