namespace Quillon;

/// <summary>Small formulas that several systems share.</summary>
public static class MathUtilities
{
    /// <summary>Whether a value lies less than the tolerance away from another one.</summary>
    public static bool WithinTolerance(double value, double target, double tolerance = 0.0001) => value > target - tolerance && value < target + tolerance;

    /// <summary>The parabola a·x² + b·x + c through three points, as (a, b, c).</summary>
    public static Vector3 QuadraticFromPoints(float x0, float y0, float x1, float y1, float x2, float y2)
    {
        float d = (x2 * x2) - (x0 * x0), e = (x1 * x1) - (x0 * x0);
        float b = (((y1 - y0) * d) - (e * (y2 - y0))) / ((e * (x0 - x2)) - ((x0 - x1) * d));
        float a = (y1 - y0 + ((x0 - x1) * b)) / e;
        return new Vector3(a, b, y0 - (a * x0 * x0) - (b * x0));
    }

    public static float QuadraticEvaluate(float x, Vector3 quadratic) => (quadratic.X * x * x) + (quadratic.Y * x) + quadratic.Z;
}
