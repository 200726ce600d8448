namespace Corvane.Race.Track;

/// <summary>Cubic curves from their second point to their third one; the outer two are the neighbours that bend them.</summary>
public static class CatmullRom
{
    public static Vector3 PointAlongSpline(float t, in SplineControlsPoints c)
    {
        (Vector3 linear, Vector3 square, Vector3 cubic) = Coefficients(c);
        return c.controlPt1 + (0.5f * t * (linear + (t * (square + (t * cubic)))));
    }

    /// <summary>The direction of the curve, of length 1; zero where it has none.</summary>
    public static Vector3 TangentAlongSpline(float t, in SplineControlsPoints c)
    {
        (Vector3 linear, Vector3 square, Vector3 cubic) = Coefficients(c);
        return Maths.Normalise(linear + (2 * t * square) + (3 * t * t * cubic));
    }

    private static (Vector3 Linear, Vector3 Square, Vector3 Cubic) Coefficients(in SplineControlsPoints c) =>
        (c.controlPt2 - c.controlPt0,
        (2 * c.controlPt0) - (5 * c.controlPt1) + (4 * c.controlPt2) - c.controlPt3,
        -c.controlPt0 + (3 * c.controlPt1) - (3 * c.controlPt2) + c.controlPt3);
}
