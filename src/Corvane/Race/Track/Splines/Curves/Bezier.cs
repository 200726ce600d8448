namespace Corvane.Race.Track;

/// <summary>Cubic curves from their first point to their last one; the two between are handles.</summary>
public static class Bezier
{
    public static Vector3 PointAlongSpline(float t, in SplineControlsPoints c)
    {
        float u = 1 - t;
        return (u * u * u * c.controlPt0) + (3 * u * u * t * c.controlPt1) + (3 * u * t * t * c.controlPt2) + (t * t * t * c.controlPt3);
    }

    /// <summary>The direction of the curve, of length 1; zero where it has none.</summary>
    public static Vector3 TangentAlongSpline(float t, in SplineControlsPoints c) => Maths.Normalise(DerivativeAlongBezier(t, c));

    public static Vector3 DerivativeAlongBezier(float t, in SplineControlsPoints c)
    {
        float u = 1 - t;
        return (3 * u * u * (c.controlPt1 - c.controlPt0)) + (6 * u * t * (c.controlPt2 - c.controlPt1)) + (3 * t * t * (c.controlPt3 - c.controlPt2));
    }

    /// <summary>Cuts a curve in two that together run as it did.</summary>
    public static (SplineControlsPoints First, SplineControlsPoints Second) SplitSpline(in SplineControlsPoints c, float ratio)
    {
        Vector3 a = Vector3.Lerp(c.controlPt0, c.controlPt1, ratio), b = Vector3.Lerp(c.controlPt1, c.controlPt2, ratio), d = Vector3.Lerp(c.controlPt2, c.controlPt3, ratio);
        Vector3 ab = Vector3.Lerp(a, b, ratio), bd = Vector3.Lerp(b, d, ratio), middle = Vector3.Lerp(ab, bd, ratio);
        return (new(c.controlPt0, a, ab, middle), new(middle, bd, d, c.controlPt3));
    }
}
