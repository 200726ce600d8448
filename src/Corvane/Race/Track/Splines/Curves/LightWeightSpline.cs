namespace Corvane.Race.Track;

/// <summary>A smooth curve through knots, from which segmented paths are baked. Lengths along it come from a table for each segment.</summary>
public sealed class LightWeightSpline : BaseSpline
{
    private const float NearestEpsilon = 1e-5f;

    private readonly SplineType m_type;
    private readonly Knot[] m_knots;
    private readonly float[] m_lengths;
    private readonly float[][] m_tables;

    public LightWeightSpline(SplineType type, IEnumerable<Knot> knots)
    {
        (m_type, m_knots) = (type, [.. knots]);
        (m_lengths, m_tables) = (new float[m_knots.Length], new float[m_knots.Length][]);
        for (int i = 0; i < m_knots.Length - 1; i++)
        {
            int knot = i;
            m_tables[i] = CurveMeasure.ArcLengthTable(t => Point(knot, t), out m_lengths[i]);
        }
        TotalLength = m_lengths.Sum();
    }

    /// <summary>What bends the curve between its knots: their handles, or their neighbours.</summary>
    public enum SplineType { Bezier, CatmullRom }

    public int KnotCount => m_knots.Length;

    public float TotalLength { get; }

    public float TotalLengthInverse => 1 / TotalLength;

    public LightweightTransform GetKnotTransform(int index) => m_knots[index].Transform;

    public KnotTrackType GetKnotType(int index) => m_knots[index].Type;

    public float GetKnotLength(int knotIndex) => m_lengths[knotIndex];

    public float GetKnotInverseLength(int knotIndex) => 1 / m_lengths[knotIndex];

    public Vector3 Point(int knot, float t) => m_type == SplineType.Bezier ? Bezier.PointAlongSpline(t, GetControlsForKnots(knot)) : CatmullRom.PointAlongSpline(t, GetControlsForKnots(knot));

    /// <summary>The direction of the curve, of length 1.</summary>
    public Vector3 Tangent(int knot, float t) => m_type == SplineType.Bezier ? Bezier.TangentAlongSpline(t, GetControlsForKnots(knot)) : CatmullRom.TangentAlongSpline(t, GetControlsForKnots(knot));

    public float GetLinearRatioFromTValue(int knotIndex, float t)
    {
        float[] table = m_tables[knotIndex];
        int found = Array.BinarySearch(table, t);
        if (found >= 0)
        {
            return (float)found / CurveMeasure.TableSteps;
        }
        int next = ~found;
        return next > CurveMeasure.TableSteps ? 1 : next == 0 ? 0 : (next - 1 + ((t - table[next - 1]) / (table[next] - table[next - 1]))) / CurveMeasure.TableSteps;
    }

    public float GetTValueFromLinearRatio(int knotIndex, float segmentRatio)
    {
        float step = Maths.Clamp01(segmentRatio) * CurveMeasure.TableSteps;
        int i = (int)step;
        return i >= CurveMeasure.TableSteps ? 1 : Maths.Lerp(m_tables[knotIndex][i], m_tables[knotIndex][i + 1], step - i);
    }

    public void GetTransformFromTValue(out Vector3 position, int knot, float t) => position = Point(knot, t);

    public void GetTransformFromTValue(out Vector3 position, out Quaternion rotation, int knot, float t)
    {
        position = Point(knot, t);
        Vector3 up = Vector3.Lerp(m_knots[knot].Transform.Up, m_knots[knot + 1].Transform.Up, GetLinearRatioFromTValue(knot, t));
        rotation = Maths.LookRotation(Tangent(knot, t), up);
    }

    public SplinePosition FindNearestPointOnSpline(Vector3 position)
    {
        (SplinePosition nearest, float best) = (default, float.MaxValue);
        for (int i = 0; i < m_knots.Length - 1; i++)
        {
            int knot = i;
            float t = CurveMeasure.FindNearestPoint(at => Point(knot, at), position, NearestEpsilon), distance = Vector3.DistanceSquared(Point(i, t), position);
            if (distance < best)
            {
                (nearest, best) = (At(i, t), distance);
            }
        }
        return nearest;
    }

    /// <summary>An empty place when the plane cuts the curve nowhere.</summary>
    public SplinePosition FindAdjacentPointOnSpline(Vector3 position, Vector3 forward)
    {
        for (int i = 0; i < m_knots.Length - 1; i++)
        {
            float before = Ahead(i, 0);
            if (before >= 0 == Ahead(i, 1) >= 0)
            {
                continue;
            }
            (float low, float high) = (0, 1);
            while (high - low > NearestEpsilon)
            {
                float middle = (low + high) / 2;
                (low, high) = Ahead(i, middle) >= 0 == before >= 0 ? (middle, high) : (low, middle);
            }
            return At(i, low);
        }
        return default;

        float Ahead(int knot, float t) => Vector3.Dot(forward, position - Point(knot, t));
    }

    /// <summary>An empty place past the end.</summary>
    public SplinePosition GetPositionOnSplineWithDistance(float distance)
    {
        for (int i = 0; i < m_knots.Length - 1; distance -= m_lengths[i++])
        {
            if (distance < m_lengths[i])
            {
                return At(i, GetTValueFromLinearRatio(i, distance / m_lengths[i]));
            }
        }
        return default;
    }

    /// <summary>The same curve the other way round.</summary>
    public LightWeightSpline Invert() => new(m_type, m_knots.Reverse().Select((knot, i) => new Knot(
        new LightweightTransform(knot.Transform.Location, knot.Transform.Orientation * Maths.AngleAxis(180, Vector3.UnitY)),
        i < m_knots.Length - 1 ? m_knots[m_knots.Length - 2 - i].Type : KnotTrackType.Track, knot.TangentPrev, knot.TangentNext)));

    private SplineControlsPoints GetControlsForKnots(int knot)
    {
        (Knot from, Knot to) = (m_knots[knot], m_knots[knot + 1]);
        (Vector3 start, Vector3 end) = (from.Transform.Location, to.Transform.Location);
        return m_type == SplineType.Bezier ? new SplineControlsPoints(start, start + from.TangentNext, end + to.TangentPrev, end)
            : new SplineControlsPoints(m_knots[Math.Max(knot - 1, 0)].Transform.Location, start, end, m_knots[Math.Min(knot + 2, m_knots.Length - 1)].Transform.Location);
    }

    private SplinePosition At(int knot, float t)
    {
        float ratio = GetLinearRatioFromTValue(knot, t), distance = m_lengths.AsSpan(0, knot).ToArray().Sum() + (ratio * m_lengths[knot]);
        return new SplinePosition
        {
            m_valid = true, m_position = Point(knot, t), m_spline = this, m_knotIndex = knot, m_t = t,
            m_segmentRatio = ratio, m_segmentDistance = ratio * m_lengths[knot], m_splineDistance = distance, m_splineRatio = distance / TotalLength,
        };
    }

    /// <summary>A place that the curve runs through.</summary>
    /// <param name="Transform">Where it is, and which way is up there.</param>
    /// <param name="Type">What lies under the segment that begins here.</param>
    /// <param name="TangentNext">From the knot to its outgoing handle.</param>
    /// <param name="TangentPrev">From the knot to its incoming handle.</param>
    public readonly record struct Knot(LightweightTransform Transform, KnotTrackType Type = KnotTrackType.Track, Vector3 TangentNext = default, Vector3 TangentPrev = default);
}
