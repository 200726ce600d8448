namespace Corvane.Race.Track;

/// <summary>Cubic curves from their first point to their last one; the two between are handles.</summary>
public static partial class Bezier
{
    private const float ShortestTangent = 1e-5f;

    public static Vector3 PointAlongSpline(float t, in SplineControlsPoints c)
    {
        float u = 1 - t;
        return (u * u * u * c.controlPt0) + (3 * u * u * t * c.controlPt1) + (3 * u * t * t * c.controlPt2) + (t * t * t * c.controlPt3);
    }

    /// <summary>The direction of the curve, of length 1; zero where it has none.</summary>
    public static Vector3 TangentAlongSpline(float t, in SplineControlsPoints c)
    {
        PointAndTangentAlongSpline(out _, out Vector3 tangent, t, c);
        return tangent;
    }

    /// <summary>Both at once; answers how long the tangent was before it was brought to length 1.</summary>
    public static float PointAndTangentAlongSpline(out Vector3 point, out Vector3 tangent, float t, in SplineControlsPoints c)
    {
        point = PointAlongSpline(t, c);
        tangent = DerivativeAlongBezier(t, c) / 3;
        float length = tangent.Length();
        tangent = length > ShortestTangent ? tangent / length : default;
        return length;
    }

    public static Vector3 DerivativeAlongBezier(float t, in SplineControlsPoints c)
    {
        float u = 1 - t;
        return (3 * u * u * (c.controlPt1 - c.controlPt0)) + (6 * u * t * (c.controlPt2 - c.controlPt1)) + (3 * t * t * (c.controlPt3 - c.controlPt2));
    }

    public static Vector3 SecondDerivativeAlongBezier(float t, in SplineControlsPoints c) =>
        (6 * (1 - t) * (c.controlPt2 - (2 * c.controlPt1) + c.controlPt0)) + (6 * t * (c.controlPt3 - (2 * c.controlPt2) + c.controlPt1));

    public static float CalculateSegmentLengthRecursive(float start, float end, in SplineControlsPoints c)
    {
        SplineControlsPoints curve = c;
        return CurveMeasure.CalculateSegmentLengthRecursive(t => PointAlongSpline(t, curve), start, end);
    }

    public static float CalculateLength(in SplineControlsPoints c) => CalculateSegmentLengthRecursive(0, 1, c);

    /// <summary>The length along so many chords of even steps.</summary>
    public static float CalculateLengthBruteForce(in SplineControlsPoints c, int iterations)
    {
        (float length, Vector3 last) = (0, PointAlongSpline(0, c));
        for (int i = 1; i <= iterations; i++)
        {
            Vector3 next = PointAlongSpline((float)i / iterations, c);
            (length, last) = (length + Vector3.Distance(last, next), next);
        }
        return length;
    }

    /// <summary>The t of the point nearest to a place: steps to the nearer side, by half as much each time.</summary>
    public static float FindNearestPointOnSpline(Vector3 point, in SplineControlsPoints c, float epsilon = 0.001f)
    {
        float t = 0.5f;
        for (float step = 0.25f; step * 2 > epsilon; step *= 0.5f)
        {
            float here = Vector3.DistanceSquared(PointAlongSpline(t, c), point);
            float before = Vector3.DistanceSquared(PointAlongSpline(t - step, c), point), after = Vector3.DistanceSquared(PointAlongSpline(t + step, c), point);
            if (here > before || here > after)
            {
                t += before < after ? -step : step;
            }
        }
        return t;
    }

    /// <summary>Cuts a curve in two that together run as it did.</summary>
    public static void SplitSpline(ref SplineControlsPoints spline0, ref SplineControlsPoints spline1, in SplineControlsPoints controls, float ratio)
    {
        Vector3 a = Vector3.Lerp(controls.controlPt0, controls.controlPt1, ratio), b = Vector3.Lerp(controls.controlPt1, controls.controlPt2, ratio);
        Vector3 c = Vector3.Lerp(controls.controlPt2, controls.controlPt3, ratio), ab = Vector3.Lerp(a, b, ratio), bc = Vector3.Lerp(b, c, ratio), middle = Vector3.Lerp(ab, bc, ratio);
        (Vector3 start, Vector3 end) = (controls.controlPt0, controls.controlPt3);
        (spline0.controlPt0, spline0.controlPt1, spline0.controlPt2, spline0.controlPt3) = (start, a, ab, middle);
        (spline1.controlPt0, spline1.controlPt1, spline1.controlPt2, spline1.controlPt3) = (middle, bc, c, end);
    }

    /// <summary>One curve that runs nearly as two did that follow each other.</summary>
    public static SplineControlsPoints CombineSplines(in SplineControlsPoints spline0, in SplineControlsPoints spline1)
    {
        const float third = 0.33333334f;
        var whole = new SplineControlsPoints(spline0.controlPt0, spline0.controlPt1, spline1.controlPt2, spline1.controlPt3);
        Vector3 middle = PointAlongSpline(0.5f, whole), between = (spline0.controlPt1 + spline1.controlPt2) / 2;
        Vector3 knee = middle + ((middle - between) / third);
        knee += (spline0.controlPt3 - knee) * (1 + third);
        Vector3 quarter = (spline0.controlPt1 - spline0.controlPt0) * 0.25f;
        whole.controlPt1 = whole.controlPt0 + (2 * (knee + (2 * (spline0.controlPt3 - quarter - knee)) - whole.controlPt0));
        whole.controlPt2 = whole.controlPt3 + (2 * (knee + (2 * (spline0.controlPt3 + quarter - knee)) - whole.controlPt3));
        return whole;
    }
}
