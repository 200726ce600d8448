/*
 * Keeps a Bezier or Catmull-Rom curve as a row of knots and answers points, directions and lengths
 * on it. Lay stores the knots, places them in the world and measures each segment into a table of
 * t values at equal shares of its length; GetTValueFromLinearRatio reads that table forwards and
 * GetLinearRatioFromTValue backwards. For a point, GetControlsForKnots gathers the four shaping
 * points from the stored world places, and the maths for m_type does the rest. Those places do not
 * follow the object by themselves: call RecalulatePositions after it moves.
 */
namespace Corvane.Race.Track;

/// <summary>A smooth curve on a scene object, from which segmented paths are baked. Lengths along it come from a table for each segment.</summary>
public sealed partial class LightWeightSpline : Component, EditorSpline
{
    /// <summary>
    /// A width in t, not in the world: on an evenly run segment 100 long it is about 0.001.
    /// </summary>
    private const float NearestEpsilon = 1e-5f;

    /// <summary>A curve that joins another one is bent by that one's course so far from the joint.</summary>
    private const float JoiningLength = 5;

    private SplineType m_type;
    /// <summary>
    /// Each knot but the last holds the length and table of the segment to its successor, so n
    /// knots make n - 1 segments.
    /// </summary>
    private LightWeightKnot[] m_knots = [];
    private float m_totalLength;

    /// <summary>What bends the curve between its knots: their handles, or their neighbours.</summary>
    public enum SplineType { Bezier, CatmullRom }

    public SplineType Type => m_type;

    public IReadOnlyList<LightWeightKnot> Knots => m_knots;

    public int KnotCount => m_knots.Length;

    public float TotalLength => m_totalLength;

    public float TotalLengthInverse => 1 / m_totalLength;

    /// <summary>Lays the curve through knots, and measures its segments.</summary>
    public void Lay(SplineType type, params LightWeightKnot[] knots)
    {
        (m_type, m_knots, m_totalLength) = (type, knots, 0);
        // Must come before measuring, because the control points are read from the knots' world
        // places.
        RecalulatePositions();
        for (int i = 0; i < knots.Length - 1; i++)
        {
            // Measured without neighbouring curves; the same table also serves calls that pass
            // some. The lambda shares this one variable, so Catmull-Rom coefficients are worked
            // out once for all samples.
            SplineControlsPoints controls = GetControlsForKnots(i, i + 1, null);
            float[] table = CurveMeasure.ArcLengthTable(t => PointAlongSpline(t, ref controls), out float length);
            // Initialise replaces all these values together, so the unchanged ones are handed
            // back; it leaves the world place found above alone.
            knots[i].Initialise(knots[i].LocalTransform, knots[i].Type, length, knots[i].ControlPointPrev, knots[i].ControlPointNext, table);
            m_totalLength += length;
        }
    }

    /// <summary>
    /// Lengths and tables stay as Lay measured them, so they go on fitting only while the object's
    /// scale is the same.
    /// </summary>
    public void RecalulatePositions()
    {
        Matrix4x4 world = Transform.LocalToWorld;
        foreach (LightWeightKnot knot in m_knots)
        {
            knot.Place(world);
        }
    }

    public LightweightTransform GetKnotTransform(int index) => m_knots[index].Transform;

    public KnotTrackType GetKnotType(int index) => m_knots[index].Type;

    public float GetKnotLength(int knotIndex) => m_knots[knotIndex].Length;

    public float GetKnotInverseLength(int knotIndex) => 1 / m_knots[knotIndex].Length;

    /// <summary>
    /// Throws outside the table, where the knot's own GetLUTValue would answer 0 or 1.
    /// </summary>
    public float GetKnotLUTValue(int knotIndex, int lutIndex) => m_knots[knotIndex].TLUT[lutIndex];

    public float GetLinearRatioFromTValue(int knotIndex, float t)
    {
        float[] table = m_knots[knotIndex].TLUT;
        int found = Array.BinarySearch(table, t);
        if (found >= 0)
        {
            return (float)found / CurveMeasure.TableSteps;
        }
        int next = ~found;
        // The search gave the first entry above t, so t lies between next - 1 and next: with
        // entries 512 and 513 at 0.400 and 0.402, a t of 0.401 gives 512.5 / 1024. A t within the
        // first step counts as 0, as does any t on an empty table.
        return next > CurveMeasure.TableSteps ? 1 : next <= 1 ? 0 : (next - 1 + ((t - table[next - 1]) / (table[next] - table[next - 1]))) / CurveMeasure.TableSteps;
    }

    public float GetTValueFromLinearRatio(int knotIndex, float segmentRatio)
    {
        float step = Maths.Clamp01(segmentRatio) * CurveMeasure.TableSteps;
        (int i, LightWeightKnot knot) = ((int)step, m_knots[knotIndex]);
        // A share of 0.3 makes step 307.2, a fifth of the way from entry 307 to 308. A share of 1
        // has no entry after it and is answered without the table.
        return i >= CurveMeasure.TableSteps ? 1 : Maths.Lerp(knot.GetLUTValue(i), knot.GetLUTValue(i + 1), step - i);
    }

    /// <summary>What shapes the segment between two knots. At the ends of the curve the neighbours, if given, have their say.</summary>
    public SplineControlsPoints GetControlsForKnots(int knot0, int knot1, AdditionalData? data)
    {
        (LightWeightKnot from, LightWeightKnot to) = (m_knots[knot0], m_knots[knot1]);
        (Vector3 start, Vector3 end) = (from.Transform.Location, to.Transform.Location);
        (int last, BaseSpline? next) = (m_knots.Length - 1, data?.m_nextSpline);
        if (next is not null && knot1 == last)
        {
            // The curve gives up its own last place for the next one's first, so that no gap is
            // left at the joint.
            end = next.GetHeadKnotTransform().Location;
        }
        if (m_type == SplineType.Bezier)
        {
            // Handles are kept as offsets, so the incoming one moves along when the end was
            // shifted to the next curve.
            return new SplineControlsPoints(start, start + from.TangentNext, end + to.TangentPrev, end);
        }
        // With neither a knot nor a curve before it, the start stands in for its own neighbour,
        // and the curve sets out straight towards the end.
        Vector3 before = knot0 > 0 ? m_knots[knot0 - 1].Transform.Location : data?.m_previousSpline is { } previous ? NearEnd(previous) : start;
        Vector3 after = knot1 < last ? m_knots[knot1 + 1].Transform.Location : next is not null ? NearStart(next) : end;
        // The segment before the last one must look ahead to the shifted end as well, or the two
        // would meet at their shared knot with different directions.
        return new SplineControlsPoints(before, start, end, knot1 == last - 1 && next is not null ? next.GetHeadKnotTransform().Location : after);
    }

    /// <summary>
    /// Catmull-Rom stores its coefficients in controls, so pass the same variable for further
    /// points of one segment.
    /// </summary>
    public Vector3 PointAlongSpline(float t, ref SplineControlsPoints controls) =>
        m_type == SplineType.CatmullRom ? CatmullRom.PointAlongSpline(t, ref controls) : Bezier.PointAlongSpline(t, controls);

    public Vector3 TangentAlongSpline(float t, ref SplineControlsPoints controls) =>
        m_type == SplineType.CatmullRom ? CatmullRom.TangentAlongSpline(t, ref controls) : Bezier.TangentAlongSpline(t, controls);

    public float PointAndTangentAlongSpline(out Vector3 point, out Vector3 tangent, float t, ref SplineControlsPoints controls) =>
        m_type == SplineType.CatmullRom ? CatmullRom.PointAndTangentAlongSpline(out point, out tangent, t, ref controls) : Bezier.PointAndTangentAlongSpline(out point, out tangent, t, controls);

    public void GetTransformFromTValue(out Vector3 position, out Vector3 tangent, int knot, float t) => GetTransformFromTValue(out position, out tangent, knot, t, null);

    public void GetTransformFromTValue(out Vector3 position, out Quaternion rotation, int knot, float t) => GetTransformFromTValue(out position, out rotation, knot, t, null);

    public void GetTransformFromTValue(out Vector3 position, int knot, float t) => GetTransformFromTValue(out position, knot, t, null);

    public void GetTransformFromTValue(out Vector3 position, out Vector3 tangent, int knot, float t, AdditionalData? data)
    {
        SplineControlsPoints controls = GetControlsForKnots(knot, knot + 1, data);
        PointAndTangentAlongSpline(out position, out tangent, t, ref controls);
    }

    public void GetTransformFromTValue(out Vector3 position, out Quaternion rotation, int knot, float t, AdditionalData? data)
    {
        GetTransformFromTValue(out position, out Vector3 tangent, knot, t, data);
        // Up is blended by the share of length rather than by t, so that the roll follows the
        // distance covered.
        rotation = Maths.LookRotation(tangent, Maths.Lerp(m_knots[knot].Transform.Up, m_knots[knot + 1].Transform.Up, GetLinearRatioFromTValue(knot, t)));
    }

    public void GetTransformFromTValue(out Vector3 position, int knot, float t, AdditionalData? data)
    {
        SplineControlsPoints controls = GetControlsForKnots(knot, knot + 1, data);
        position = PointAlongSpline(t, ref controls);
    }

    /// <summary>The point that lies at a share of the segment's length.</summary>
    public Vector3 PointOnSegmentUsingLinearTime(int segmentStartKnot, SplineControlsPoints curveControls, float t) =>
        PointAlongSpline(GetTValueFromLinearRatio(segmentStartKnot, t), ref curveControls);

    /// <summary>Turns the curve round: it runs over the same points, the other way.</summary>
    public void Invert()
    {
        var turned = new LightWeightKnot[m_knots.Length];
        for (int i = 0; i < turned.Length; i++)
        {
            // A segment belongs to the knot it begins at, so each turned knot takes over its
            // predecessor's: of A, B, C the segment AB moves from A to B. The first knot becomes
            // the last and gets none. The total length stays the same.
            turned[^(i + 1)] = m_knots[i].Turned(segment: i > 0 ? m_knots[i - 1] : null);
        }
        m_knots = turned;
        // The turned knots are new and know only their local transforms until now.
        RecalulatePositions();
    }

    protected override void Awake() => RecalulatePositions();

    /// <summary>A ring is bent by its own knots alone, or it would swing round at its joint.</summary>
    private Vector3 NearEnd(BaseSpline previous) => !ReferenceEquals(previous, this) && previous.GetKnotLength(previous.KnotCount - 2) > JoiningLength
        ? previous.GetPositionOnSplineWithDistance(previous.TotalLength - JoiningLength).m_position : previous.GetKnotTransform(previous.KnotCount - 2).Location;

    /// <summary>
    /// With a first segment of 12 this is the point 5 along it; with one of 3 it is the next
    /// curve's second knot.
    /// </summary>
    private Vector3 NearStart(BaseSpline next) =>
        !ReferenceEquals(next, this) && next.GetKnotLength(0) > JoiningLength ? next.GetPositionOnSplineWithDistance(JoiningLength).m_position : next.GetKnotTransform(1).Location;
}
