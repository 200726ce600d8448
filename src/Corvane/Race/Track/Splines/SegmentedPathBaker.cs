namespace Corvane.Race.Track;

/// <summary>Makes the straight pieces of a segmented path from points along a curve.</summary>
public static class SegmentedPathBaker
{
    /// <summary>A point is kept where the path has turned by this since the last one kept.</summary>
    private const float KeptBend = 5;

    /// <summary>Bakes a curved spline: samples it evenly, at most a metre apart, and joins the samples.</summary>
    /// <param name="source">The curve.</param>
    /// <param name="next">The spline that follows. The path then ends exactly where that one begins.</param>
    public static LightWeightSegmentedPath Bake(LightWeightSpline source, LightWeightSpline? next = null)
    {
        var knots = new LightWeightKnot[source.KnotCount];
        for (int i = 0; i < knots.Length; i++)
        {
            bool isLast = i == knots.Length - 1;
            (LightWeightSpline owner, int knot) = isLast && next is not null ? (next, 0) : (source, i);
            LightweightTransform place = owner.GetKnotTransform(knot);
            Vector3 forward = owner == source && isLast ? source.Tangent(i - 1, 1) : owner.Tangent(knot, 0);
            knots[i] = new LightWeightKnot(new LightweightTransform(place.Location, Maths.LookRotation(forward, place.Up)), source.GetKnotType(i), isLast ? [] : Sample(source, i));
        }
        return new LightWeightSegmentedPath(knots);
    }

    /// <summary>A straight path of two knots.</summary>
    public static LightWeightSegmentedPath CreateDirectPath(Vector3 from, Vector3 to)
    {
        Quaternion rotation = Maths.LookRotation(to - from);
        return new LightWeightSegmentedPath(
        [
            new LightWeightKnot(new LightweightTransform(from, rotation), KnotTrackType.Spring, JoinPoints([from, to])),
            new LightWeightKnot(new LightweightTransform(to, rotation), KnotTrackType.Track, []),
        ]);
    }

    /// <summary>Cuts a knot's segment in two; the new knot stands at the place and has a type of its own.</summary>
    public static LightWeightSegmentedPath InsertKnot(LightWeightSegmentedPath path, in SplinePosition position, KnotTrackType type)
    {
        LightWeightKnot cut = path.Knots[position.m_knotIndex];
        List<Vector3> before = [], after = [position.m_position];
        float passed = 0;
        foreach (SegmentPoint point in cut.SegmentPoints)
        {
            (passed < position.m_segmentDistance ? before : after).Add(point.Position);
            passed += point.Length;
        }
        before.Add(position.m_position);
        path.GetTransformFromTValue(out _, out Quaternion rotation, position.m_knotIndex, position.m_t);
        List<LightWeightKnot> knots = [.. path.Knots];
        knots[position.m_knotIndex] = new LightWeightKnot(cut.Transform, cut.Type, Pieces(before));
        knots.Insert(position.m_knotIndex + 1, new LightWeightKnot(new LightweightTransform(position.m_position, rotation), type, Pieces(after)));
        return new LightWeightSegmentedPath([.. knots]);
    }

    private static SegmentPoint[] Sample(LightWeightSpline source, int knot)
    {
        int count = (int)MathF.Ceiling(source.GetKnotLength(knot));
        return count == 0 ? [] : JoinPoints([.. Enumerable.Range(0, count + 1).Select(i => source.Point(knot, source.GetTValueFromLinearRatio(knot, (float)i / count)))]);
    }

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
        return Pieces(kept);
    }

    private static SegmentPoint[] Pieces(List<Vector3> points) =>
        [.. points.Select((point, i) => i < points.Count - 1 ? new SegmentPoint(point, points[i + 1]) : new SegmentPoint(point))];
}
