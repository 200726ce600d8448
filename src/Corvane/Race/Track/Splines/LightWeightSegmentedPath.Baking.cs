namespace Corvane.Race.Track;

public sealed partial class LightWeightSegmentedPath
{
    /// <summary>A point is kept where the path has turned by this since the last one kept.</summary>
    private const float KeptBend = 5;

    /// <summary>Bakes a curve: samples it evenly, at most a metre apart, and joins the samples.</summary>
    /// <param name="otherSpline">The curve.</param>
    /// <param name="additionalData">Its neighbours. The path ends exactly where the next one begins.</param>
    public void PopulateFromOtherSpline(EditorSpline otherSpline, AdditionalData additionalData)
    {
        var knots = new LightWeightKnot[otherSpline.KnotCount];
        int last = knots.Length - 1;
        for (int i = 0; i < last; i++)
        {
            otherSpline.GetTransformFromTValue(out Vector3 place, out Vector3 forward, i, 0, additionalData);
            knots[i] = Knot(place, forward, otherSpline.GetKnotTransform(i).Up, otherSpline.GetKnotType(i), Sample(otherSpline, i, additionalData));
        }
        otherSpline.GetTransformFromTValue(out Vector3 end, out Vector3 endForward, last - 1, 1, additionalData);
        Vector3 endUp = otherSpline.GetBackKnotTransform().Up;
        if (ReferenceEquals(additionalData.m_nextSpline, otherSpline))
        {
            (end, endForward, endUp) = (knots[0].Transform.Location, knots[0].Transform.Forwards, knots[0].Transform.Up);   // a round ends as it begins
        }
        else if (additionalData.m_nextSpline is { } next)
        {
            next.GetTransformFromTValue(out end, out endForward, 0, 0);
            endUp = next.GetHeadKnotTransform().Up;
        }
        knots[last] = Knot(end, endForward, endUp, otherSpline.GetKnotType(last), []);
        SetKnots(knots);
    }

    /// <summary>Makes the path a straight one of two knots.</summary>
    public void CreateDirectPath(Vector3 from, Vector3 to) => SetKnots(
        [Knot(from, to - from, Vector3.UnitY, KnotTrackType.Spring, PiecesBetween([from, to])), Knot(to, to - from, Vector3.UnitY, KnotTrackType.Track, [])]);

    /// <summary>Cuts a knot's segment in two; the new knot stands at the place and has a type of its own.</summary>
    public void InsertKnot(in SplinePosition position, KnotTrackType type)
    {
        LightWeightKnot cut = m_knots[position.m_knotIndex];
        List<Vector3> before = [], after = [position.m_position];
        float passed = 0;
        foreach (SegmentPoint point in cut.SegmentPoints)
        {
            (passed < position.m_segmentDistance ? before : after).Add(point.Position);
            passed += point.Length;
        }
        before.Add(position.m_position);
        SegmentPoint[] pieces = PiecesBetween(after);
        Vector3 up = cut.Transform.Up, upAhead = m_knots[Math.Min(position.m_knotIndex + 1, m_knots.Length - 1)].Transform.Up;
        Quaternion rotation = Maths.LookRotation(pieces[0].Direction, Maths.Slerp(up, upAhead, position.m_segmentRatio));
        List<LightWeightKnot> knots = [.. m_knots];
        knots[position.m_knotIndex] = new LightWeightKnot(cut.Transform, cut.Type, PiecesBetween(before));
        knots.Insert(position.m_knotIndex + 1, new LightWeightKnot(new LightweightTransform(position.m_position, rotation), type, pieces));
        SetKnots([.. knots]);
    }

    /// <summary>Turns every knot but the last towards the piece that begins there.</summary>
    public void CorrectKnotTangents()
    {
        for (int k = 0; k < m_knots.Length - 1; k++)
        {
            GetTransformFromTValue(out _, out Vector3 forward, k, 0);
            LightweightTransform place = m_knots[k].Transform;
            m_knots[k].SetTransform(new LightweightTransform(place.Location, Maths.LookRotation(forward, place.Up)));
        }
    }

    /// <summary>Lets the path end as the next one begins.</summary>
    public void CorrectFinalKnotTangent(LightWeightSegmentedPath nextSpline) => m_knots[^1].SetTransform(nextSpline.m_knots[0].Transform);

    /// <summary>Joins pieces between which the path hardly bends. The first and the last point stay.</summary>
    public static SegmentPoint[] OptimiseSegments(SegmentPoint[] points, out float length)
    {
        List<Vector3> kept = [.. points.Select(point => point.Position)];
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
        SegmentPoint[] joined = PiecesBetween(kept);
        length = joined.Sum(point => point.Length);
        return joined;
    }

    /// <summary>The straight pieces between points that follow each other.</summary>
    public static SegmentPoint[] PiecesBetween(IReadOnlyList<Vector3> points) =>
        [.. points.Select((point, i) => i < points.Count - 1 ? new SegmentPoint(point, points[i + 1]) : new SegmentPoint(point))];

    private static LightWeightKnot Knot(Vector3 place, Vector3 forward, Vector3 up, KnotTrackType type, SegmentPoint[] points) =>
        new(new LightweightTransform(place, Maths.LookRotation(forward, up)), type, points);

    private static SegmentPoint[] Sample(EditorSpline source, int knot, AdditionalData data)
    {
        int count = (int)MathF.Ceiling(source.GetKnotLength(knot));
        var points = new Vector3[count + 1];
        for (int i = 0; i <= count; i++)
        {
            source.GetTransformFromLinearRatio(out points[i], knot, (float)i / Math.Max(count, 1), data);
        }
        return count == 0 ? [] : OptimiseSegments(PiecesBetween(points), out _);
    }
}
