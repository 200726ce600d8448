namespace Corvane.Race.Track;

/// <summary>
/// The path that the race runs on: knots with short straight pieces between them, so that every question is a walk over straight lines.
/// On it the curve parameter of a segment grows evenly with the distance.
/// </summary>
public sealed partial class LightWeightSegmentedPath : BaseSpline
{
    private LightWeightKnot[] m_knots = [];

    /// <summary>An empty path, to be baked or laid directly.</summary>
    public LightWeightSegmentedPath()
    {
    }

    public LightWeightSegmentedPath(LightWeightKnot[] knots) => SetKnots(knots);

    public IReadOnlyList<LightWeightKnot> Knots => m_knots;

    public int KnotCount => m_knots.Length;

    public float TotalLength { get; private set; }

    public float TotalLengthInverse { get; private set; }

    /// <summary>Whether all knots are part of the road.</summary>
    public bool IsContinuous { get; private set; }

    public LightweightTransform GetKnotTransform(int index) => m_knots[index].Transform;

    public KnotTrackType GetKnotType(int index) => index < 0 || index >= m_knots.Length ? KnotTrackType.None : m_knots[index].Type;

    /// <summary>The type of the knot that follows a distance.</summary>
    public KnotTrackType GetKnotType(float distance)
    {
        float passed = 0;
        for (int k = 0; k < m_knots.Length - 1; k++)
        {
            passed += m_knots[k].Length;
            if (passed >= distance)
            {
                return m_knots[k + 1].Type;
            }
        }
        return KnotTrackType.None;
    }

    public float GetKnotLength(int knotIndex) => m_knots[knotIndex].Length;

    public float GetKnotInverseLength(int knotIndex) => m_knots[knotIndex].LengthInverse;

    public float GetLinearRatioFromTValue(int knotIndex, float t) => t;

    public float GetTValueFromLinearRatio(int knotIndex, float segmentRatio) => segmentRatio;

    /// <summary>The length of the drivable road up to the end of a knot's segment.</summary>
    public float GetCummulativeDistanceToKnot(int knotIndex)
    {
        float distance = 0;
        for (int k = 0; k <= knotIndex; k++)
        {
            distance += DrivableLength(k);
        }
        return distance;
    }

    public float GetCummulativeDistance() => GetCummulativeDistanceToKnot(m_knots.Length - 1);

    public SplinePosition FindNearestPointOnSpline(Vector3 position) => FindNearestPointOnSpline(position, null, out _, -1);

    /// <summary>The nearest point of the path.</summary>
    /// <param name="position">A place in the world.</param>
    /// <param name="planeNormal">When given, distances are measured in the plane with this normal.</param>
    /// <param name="distanceSqrToPiece">The squared distance to the point found.</param>
    /// <param name="startKnot">The knot around which to search, as long as things get nearer; -1 searches the whole path.</param>
    public SplinePosition FindNearestPointOnSpline(Vector3 position, Vector3? planeNormal, out float distanceSqrToPiece, int startKnot)
    {
        var best = new Nearest { Distance = float.MaxValue, Knot = -1 };
        int first = startKnot >= 1 ? Math.Min(startKnot, m_knots.Length - 1) : 0;
        for (int k = first - 1; k >= 0 && m_knots[k].Type != KnotTrackType.None; k--)
        {
            float distance = FindNearestPointOnKnot(k, position, planeNormal, out Vector3 point, out float t);
            if (distance > best.Distance)
            {
                break;
            }
            best.Take(distance, k, t, point);
        }
        float previousT = 1;
        for (int k = first; k < m_knots.Length - 1; k++)
        {
            bool isGap = m_knots[k].Type == KnotTrackType.None;
            if (isGap && previousT < 1 && !Maths.Approximately(previousT, 1))
            {
                break;
            }
            float distance = FindNearestPointOnKnot(k, position, planeNormal, out Vector3 point, out float t);
            if (startKnot >= 0 && !isGap && distance > best.Distance)
            {
                break;
            }
            previousT = isGap ? previousT : t;
            best.Take(distance, k, t, point);
        }
        distanceSqrToPiece = best.Distance;
        return best.Knot < 0 ? default : At(best.Knot, best.T, best.Point);
    }

    /// <summary>The squared distance to the nearest point of one knot's segment; the largest number when it is no part of the road.</summary>
    public float FindNearestPointOnKnot(int knotIndex, Vector3 position, Vector3? planeNormal, out Vector3 pointOnSpline, out float t)
    {
        LightWeightKnot knot = m_knots[knotIndex];
        SegmentPoint[] points = knot.SegmentPoints;
        (pointOnSpline, t) = (default, 0);
        if (knot.Type == KnotTrackType.None || points.Length < 2)
        {
            return float.MaxValue;
        }
        float best = float.MaxValue, passed = 0;
        for (int j = 0; j < points.Length - 1; j++)
        {
            ref readonly SegmentPoint piece = ref points[j];
            float along = Math.Clamp(Vector3.Dot(position, piece.Direction), piece.StartDotDirection, piece.EndDotDirection) - piece.StartDotDirection;
            Vector3 point = piece.Position + (piece.Direction * along);
            Vector3 way = position - point;
            if (planeNormal is { } normal)
            {
                way = Maths.ProjectOnPlane(way, normal);
            }
            float distance = way.LengthSquared();
            if (distance > best)
            {
                return best;
            }
            (pointOnSpline, t) = (point, knot.LengthInverse * (passed + along));
            passed += piece.Length;
            best = distance;
        }
        return best;
    }

    /// <summary>The end of the path when the plane cuts it nowhere. Gaps count in its distance.</summary>
    public SplinePosition FindAdjacentPointOnSpline(Vector3 position, Vector3 forward)
    {
        const float there = 0.01f;
        float passed = 0, before = Ahead(0);
        for (int k = 0; k < m_knots.Length - 1; k++)
        {
            float after = Ahead(k + 1);
            if (Math.Abs(before) <= there)
            {
                return After(passed, k, 0, m_knots[k].Transform.Location);
            }
            if (Math.Abs(after) <= there)
            {
                return After(passed + m_knots[k].Length, k + 1, 0, m_knots[k + 1].Transform.Location);
            }
            if (before >= 0 != after >= 0)
            {
                float t = FindAdjacentPointOnSegment(forward, position, k);
                GetTransformFromTValue(out Vector3 point, k, t);
                return After(passed, k, t, point);
            }
            (passed, before) = (passed + m_knots[k].Length, after);
        }
        int last = Math.Max(0, m_knots.Length - 2);
        return After(TotalLength - m_knots[last].Length, last, 1, m_knots[^1].Transform.Location);

        float Ahead(int knot) => Vector3.Dot(forward, position - m_knots[knot].Transform.Location);
    }

    /// <summary>The t at which the straight line from a knot to the next one passes through a plane, or the end that is nearer to it.</summary>
    public float FindAdjacentPointOnSegment(Vector3 forward, Vector3 pointOnPlane, int knotIndex)
    {
        float start = Vector3.Dot(forward, m_knots[knotIndex].Transform.Location), end = Vector3.Dot(forward, m_knots[knotIndex + 1].Transform.Location);
        return Maths.InverseLerp(start, end, Vector3.Dot(forward, pointOnPlane));
    }

    /// <summary>Where the path passes straight ahead of a place, or behind it if that is asked for too.</summary>
    public bool FindIntersectionPointOnSpline(Vector3 position, Quaternion rotation, out SplinePosition intersection, bool lookBack)
    {
        Vector3 right = Vector3.Transform(Vector3.UnitX, rotation), ahead = Vector3.Transform(Vector3.UnitZ, rotation);
        for (int k = 0; k < m_knots.Length - 1; k++)
        {
            bool isRight = Vector3.Dot(right, position - m_knots[k].Transform.Location) >= 0;
            if (isRight == Vector3.Dot(right, position - m_knots[k + 1].Transform.Location) >= 0)
            {
                continue;
            }
            intersection = GetPositionFromTValue(k, FindAdjacentPointOnSegment(right, position, k));
            if (lookBack || Vector3.Dot(ahead, intersection.m_position - position) >= 0)
            {
                return true;
            }
        }
        intersection = default;
        return false;
    }

    public SplinePosition GetPositionOnSplineWithDistance(float distance)
    {
        float passed = 0;
        for (int k = 0; k < m_knots.Length; k++)
        {
            float length = DrivableLength(k);
            if (passed + length > distance)
            {
                return GetPositionFromTValue(k, (distance - passed) * m_knots[k].LengthInverse);
            }
            passed += length;
        }
        return GetPositionFromTValue(Math.Max(0, m_knots.Length - 2), 1);
    }

    public SplinePosition GetPositionFromTValue(int knotIndex, float t)
    {
        GetTransformFromTValue(out Vector3 position, knotIndex, t);
        return At(knotIndex, Math.Min(t, 1), position);
    }

    public void GetTransformFromTValue(out Vector3 position, int knot, float t)
    {
        SegmentPoint[] points = m_knots[knot].SegmentPoints;
        int piece = FindPiece(knot, t, out float rest);
        position = points.Length == 0 ? m_knots[knot].Transform.Location : points[piece].Position + (points[piece].Direction * rest);
    }

    /// <summary>The tangent blends from piece to piece.</summary>
    public void GetTransformFromTValue(out Vector3 position, out Vector3 tangent, int knot, float t)
    {
        GetTransformFromTValue(out position, knot, t);
        tangent = Tangent(knot, t);
    }

    /// <summary>Forward is the tangent; up blends over the whole segment.</summary>
    public void GetTransformFromTValue(out Vector3 position, out Quaternion rotation, int knot, float t)
    {
        GetTransformFromTValue(out position, out Vector3 tangent, knot, t);
        Vector3 up = m_knots[knot].Transform.Up;
        rotation = Maths.LookRotation(tangent, RunsOn(knot) ? Maths.Slerp(up, m_knots[knot + 1].Transform.Up, t) : up);
    }

    private void SetKnots(LightWeightKnot[] knots)
    {
        m_knots = knots;
        TotalLength = knots.Sum(knot => knot.Length);
        TotalLengthInverse = 1 / TotalLength;
        IsContinuous = Array.TrueForAll(knots, knot => knot.Type != KnotTrackType.None);
    }

    /// <summary>Whether the road goes on after a knot's segment.</summary>
    private bool RunsOn(int knot) => knot + 1 < m_knots.Length && m_knots[knot + 1].Type != KnotTrackType.None;

    /// <summary>Before a gap nothing lies ahead towards which the last piece could turn.</summary>
    private Vector3 Tangent(int knot, float t)
    {
        SegmentPoint[] points = m_knots[knot].SegmentPoints;
        int piece = FindPiece(knot, t, out float rest);
        if (piece >= points.Length - 1)
        {
            return m_knots[RunsOn(knot) ? knot + 1 : knot].Transform.Forwards;
        }
        Vector3 after = piece < points.Length - 2 ? points[piece + 1].Direction : RunsOn(knot) ? m_knots[knot + 1].Transform.Forwards : points[piece].Direction;
        return Maths.Slerp(points[piece].Direction, after, rest * points[piece].LengthInverse);
    }

    /// <summary>The straight piece at t, and how far into it; past the end the last point and 0.</summary>
    private int FindPiece(int knot, float t, out float rest)
    {
        SegmentPoint[] points = m_knots[knot].SegmentPoints;
        rest = m_knots[knot].Length * t;
        for (int j = 0; j < points.Length - 1; j++)
        {
            if (points[j].Length > rest)
            {
                return j;
            }
            rest -= points[j].Length;
        }
        rest = 0;
        return Math.Max(0, points.Length - 1);
    }

    private float DrivableLength(int knot) => m_knots[knot].Type == KnotTrackType.None ? 0 : m_knots[knot].Length;

    private SplinePosition At(int knot, float t, Vector3 point) => At(GetCummulativeDistanceToKnot(knot - 1) + (t * DrivableLength(knot)), knot, t, point);

    private SplinePosition After(float passed, int knot, float t, Vector3 point) => At(passed + (t * m_knots[knot].Length), knot, t, point);

    private SplinePosition At(float distance, int knot, float t, Vector3 point) =>
        new()
        {
            m_valid = true,
            m_position = point,
            m_spline = this,
            m_knotIndex = knot,
            m_t = t,
            m_segmentRatio = t,
            m_segmentDistance = t * m_knots[knot].Length,
            m_splineDistance = distance,
            m_splineRatio = distance * TotalLengthInverse,
        };

    private struct Nearest
    {
        public float Distance;
        public int Knot;
        public float T;
        public Vector3 Point;

        public void Take(float distance, int knot, float t, Vector3 point)
        {
            if (distance < Distance)
            {
                (Distance, Knot, T, Point) = (distance, knot, t, point);
            }
        }
    }
}
