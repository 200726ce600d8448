/*
 * Finds the weights U, V and W that express a point through the corners of a triangle, and uses
 * them to test the point or to mix corner values. The constructors for smaller vectors and colours
 * widen or strip their input and end in the Vector4 one, which does the solving. The weights sum
 * to 1, so outside the triangle Interpolate extrapolates.
 */
namespace Quillon;

/// <summary>What each corner of a triangle weighs in a point.</summary>
public readonly record struct Barycentric(float U, float V, float W)
{
    public Barycentric(Vector4 v1, Vector4 v2, Vector4 v3, Vector4 point) : this(0, 0, 0)
    {
        // With v3 as origin, this solves p = U * a + V * b by dot products. A point off the
        // triangle's plane gets the weights of its projection. For corners (1,0), (0,1), (0,0) and
        // point (0.25,0.5), U is 0.25, V 0.5 and W 0.25.
        Vector4 a = v1 - v3, b = v2 - v3, p = point - v3;
        float aa = Vector4.Dot(a, a), bb = Vector4.Dot(b, b), ab = Vector4.Dot(a, b), ap = Vector4.Dot(a, p), bp = Vector4.Dot(b, p);
        // A triangle without area makes the divisor 0; the weights are then not finite and
        // IsInside is false.
        float scale = 1 / ((bb * aa) - (ab * ab));
        U = ((bb * ap) - (ab * bp)) * scale;
        V = ((aa * bp) - (ab * ap)) * scale;
        W = 1 - U - V;
    }

    public Barycentric(Vector3 v1, Vector3 v2, Vector3 v3, Vector3 point) : this(v1.AsVector4(), v2.AsVector4(), v3.AsVector4(), point.AsVector4())
    {
    }

    public Barycentric(Vector2 v1, Vector2 v2, Vector2 v3, Vector2 point) : this(v1.AsVector4(), v2.AsVector4(), v3.AsVector4(), point.AsVector4())
    {
    }

    /// <summary>Colours count without their alpha.</summary>
    public Barycentric(Colour v1, Colour v2, Colour v3, Colour point) : this(Rgb(v1), Rgb(v2), Rgb(v3), Rgb(point))
    {
    }

    /// <summary>Whether the point lies in the triangle or on its edge.</summary>
    public bool IsInside => IsNormalisedRange(U) && IsNormalisedRange(V) && IsNormalisedRange(W);

    /// <summary>
    /// The tolerance lets rounding errors at an edge still count as inside; NaN fails both
    /// comparisons.
    /// </summary>
    public static bool IsNormalisedRange(float t) => t is > -MathUtilities.ZeroTolerance and < 1 + MathUtilities.ZeroTolerance;

    /// <summary>Mixes the values of the corners.</summary>
    public Vector4 Interpolate(Vector4 v1, Vector4 v2, Vector4 v3) => (v1 * U) + (v2 * V) + (v3 * W);

    public Vector3 Interpolate(Vector3 v1, Vector3 v2, Vector3 v3) => (v1 * U) + (v2 * V) + (v3 * W);

    public Vector2 Interpolate(Vector2 v1, Vector2 v2, Vector2 v3) => (v1 * U) + (v2 * V) + (v3 * W);

    /// <summary>
    /// Alpha is mixed here, although the colour constructor leaves it out when it finds the
    /// weights.
    /// </summary>
    public Colour Interpolate(Colour v1, Colour v2, Colour v3) => new(
        (v1.R * U) + (v2.R * V) + (v3.R * W), (v1.G * U) + (v2.G * V) + (v3.G * W), (v1.B * U) + (v2.B * V) + (v3.B * W), (v1.A * U) + (v2.A * V) + (v3.A * W));

    private static Vector3 Rgb(Colour colour) => new(colour.R, colour.G, colour.B);
}
