namespace Corvane.Race.Track;

/// <summary>
/// Cubic curves from their second point to their third one; the outer two are the neighbours that bend them.
/// The coefficients stay with the points, so that a search along one segment computes them once.
/// </summary>
public static class CatmullRom
{
    private const float ShortestTangent = 1e-5f;

    public static Vector3 PointAlongSpline(float t, ref SplineControlsPoints c)
    {
        Prepare(ref c);
        return 0.5f * (c.m_cacheVector1 + (t * (c.m_cacheVector2 + (t * (c.m_cacheVector3 + (t * c.m_cacheVector4))))));
    }

    /// <summary>The direction of the curve, of length 1; zero where it has none.</summary>
    public static Vector3 TangentAlongSpline(float t, ref SplineControlsPoints c)
    {
        PointAndTangentAlongSpline(out _, out Vector3 tangent, t, ref c);
        return tangent;
    }

    /// <summary>Both at once; answers how long the tangent was before it was brought to length 1.</summary>
    public static float PointAndTangentAlongSpline(out Vector3 point, out Vector3 tangent, float t, ref SplineControlsPoints c)
    {
        point = PointAlongSpline(t, ref c);
        tangent = c.m_cacheVector2 + (2 * t * c.m_cacheVector3) + (3 * t * t * c.m_cacheVector4);
        float length = tangent.Length();
        tangent = length > ShortestTangent ? tangent / length : default;
        return length;
    }

    public static float CalculateSegmentLengthRecursive(float start, float end, ref SplineControlsPoints c)
    {
        SplineControlsPoints curve = c;
        return CurveMeasure.CalculateSegmentLengthRecursive(t => PointAlongSpline(t, ref curve), start, end);
    }

    public static float CalculateLength(ref SplineControlsPoints c) => CalculateSegmentLengthRecursive(0, 1, ref c);

    /// <summary>The t of the point nearest to a place: halves the segment towards the nearer end.</summary>
    public static float FindNearestPointOnSpline(Vector3 point, ref SplineControlsPoints c, float epsilon = 0.001f)
    {
        float start = Vector3.DistanceSquared(PointAlongSpline(0, ref c), point), end = Vector3.DistanceSquared(PointAlongSpline(1, ref c), point);
        float t = 0.5f;
        for (float step = 0.25f; step * 2 > epsilon; step *= 0.5f)
        {
            if (start > end)
            {
                t += step;
                start = Vector3.DistanceSquared(PointAlongSpline(t - step, ref c), point);
            }
            else
            {
                t -= step;
                end = Vector3.DistanceSquared(PointAlongSpline(t + step, ref c), point);
            }
        }
        return t;
    }

    private static void Prepare(ref SplineControlsPoints c)
    {
        if (!c.m_cacheSet)
        {
            c.m_cacheVector1 = 2 * c.controlPt1;
            c.m_cacheVector2 = c.controlPt2 - c.controlPt0;
            c.m_cacheVector3 = (2 * c.controlPt0) - (5 * c.controlPt1) + (4 * c.controlPt2) - c.controlPt3;
            c.m_cacheVector4 = -c.controlPt0 + (3 * c.controlPt1) - (3 * c.controlPt2) + c.controlPt3;
            c.m_cacheSet = true;
        }
    }
}
