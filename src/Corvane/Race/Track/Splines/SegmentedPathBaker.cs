namespace Corvane.Race.Track;

/// <summary>Makes the straight pieces of a segmented path from points along a curve.</summary>
public static class SegmentedPathBaker
{
    /// <summary>A point is kept where the path has turned by this since the last one kept.</summary>
    private const float KeptBend = 5;

    /// <summary>Joins points to pieces and leaves out those between which the path hardly bends. The first and the last one stay.</summary>
    public static SegmentPoint[] JoinPoints(IReadOnlyList<Vector3> points)
    {
        List<Vector3> kept = [.. points];
        float bend = 0;
        for (int anchor = 0; anchor < kept.Count - 2;)
        {
            bend += Maths.Angle(kept[anchor + 1] - kept[anchor], kept[anchor + 2] - kept[anchor + 1]);
            if (bend < KeptBend)
            {
                kept.RemoveAt(anchor + 1);
            }
            else
            {
                anchor++;
                bend = 0;
            }
        }
        return [.. kept.Select((point, i) => i < kept.Count - 1 ? new SegmentPoint(point, kept[i + 1]) : new SegmentPoint(point))];
    }
}
