/*
 * Fits a uniform Catmull-Rom curve through the points; the Vector2 and Vector3 versions pad theirs
 * to Vector4, so one formula serves them all.
 */
namespace Engine;

/// <summary>Smooth curves through all their points.</summary>
internal static class Splines
{
    public static List<Vector2> Sample(IReadOnlyList<Vector2> points, int steps) =>
        Sample([.. points.Select(p => new Vector4(p, 0, 0))], steps).ConvertAll(p => new Vector2(p.X, p.Y));

    public static List<Vector3> Sample(IReadOnlyList<Vector3> points, int steps) =>
        Sample([.. points.Select(p => new Vector4(p, 0))], steps).ConvertAll(p => new Vector3(p.X, p.Y, p.Z));

    /// <summary>So many points for each stretch between two given ones.</summary>
    public static List<Vector4> Sample(IReadOnlyList<Vector4> points, int steps)
    {
        var sampled = new List<Vector4>();
        // Both ends are included: 4 points at 5 steps give 16 samples, and an empty list gives
        // none.
        for (int i = 0; i <= (points.Count - 1) * steps; i++)
        {
            sampled.Add(At(points, (float)i / steps));
        }
        return sampled;
    }

    private static Vector4 At(IReadOnlyList<Vector4> points, float t)
    {
        // At the last sample t is Count - 1, where no stretch begins; the limit keeps it on the
        // last one with f = 1, which yields c.
        int i = Math.Min(points.Count - 2, (int)t);
        float f = t - i;
        Vector4 a = Point(i - 1), b = Point(i), c = Point(i + 1), d = Point(i + 2);
        return 0.5f * ((2 * b) + ((c - a) * f) + (((2 * a) - (5 * b) + (4 * c) - d) * f * f) + (((3 * b) - a - (3 * c) + d) * f * f * f));

        Vector4 Point(int k) => points[Math.Clamp(k, 0, points.Count - 1)];
    }
}
