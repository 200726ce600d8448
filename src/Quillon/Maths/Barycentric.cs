namespace Quillon;

/// <summary>What each corner of a triangle weighs in a point.</summary>
public readonly record struct Barycentric(float U, float V, float W)
{
    public Barycentric(Vector3 v1, Vector3 v2, Vector3 v3, Vector3 point) : this(0, 0, 0)
    {
        Vector3 a = v1 - v3, b = v2 - v3, p = point - v3;
        float aa = Vector3.Dot(a, a), bb = Vector3.Dot(b, b), ab = Vector3.Dot(a, b), ap = Vector3.Dot(a, p), bp = Vector3.Dot(b, p);
        float scale = 1 / ((bb * aa) - (ab * ab));
        U = ((bb * ap) - (ab * bp)) * scale;
        V = ((aa * bp) - (ab * ap)) * scale;
        W = 1 - U - V;
    }

    public Barycentric(Vector2 v1, Vector2 v2, Vector2 v3, Vector2 point) : this(new Vector3(v1, 0), new Vector3(v2, 0), new Vector3(v3, 0), new Vector3(point, 0))
    {
    }

    /// <summary>Whether the point lies in the triangle or on its edge.</summary>
    public bool IsInside => IsNormalisedRange(U) && IsNormalisedRange(V) && IsNormalisedRange(W);

    public static bool IsNormalisedRange(float t) => t is > -MathUtilities.ZeroTolerance and < 1 + MathUtilities.ZeroTolerance;

    /// <summary>Mixes the values of the corners.</summary>
    public Vector4 Interpolate(Vector4 v1, Vector4 v2, Vector4 v3) => (v1 * U) + (v2 * V) + (v3 * W);

    public Vector3 Interpolate(Vector3 v1, Vector3 v2, Vector3 v3) => (v1 * U) + (v2 * V) + (v3 * W);

    public Vector2 Interpolate(Vector2 v1, Vector2 v2, Vector2 v3) => (v1 * U) + (v2 * V) + (v3 * W);
}
