namespace Quillon;

/// <summary>What vectors with two components lack.</summary>
public static class Vector2Extensions
{
    public static Vector2Int CeilToInt(this Vector2 v) => new(MathF.Ceiling(v.X).ToInt(), MathF.Ceiling(v.Y).ToInt());

    /// <summary>The nearest whole numbers; halfway the even ones.</summary>
    public static Vector2Int RoundToInt(this Vector2 v) => new(MathF.Round(v.X).ToInt(), MathF.Round(v.Y).ToInt());

    /// <summary>The components without their decimals: below zero this rounds up.</summary>
    public static Vector2Int FloorToInt(this Vector2 v) => new(v.X.ToInt(), v.Y.ToInt());

    /// <summary>A place on a map, put on the ground.</summary>
    public static Vector3 ToXZ(this Vector2 v) => new(v.X, 0, v.Y);

    public static Vector2 Divide(this Vector2 a, Vector2 b) => a / b;

    public static Vector2 Min(this Vector2 a, Vector2 b) => Vector2.MinNative(a, b);

    public static Vector2 Max(this Vector2 a, Vector2 b) => Vector2.MaxNative(a, b);

    public static Vector2 Abs(this Vector2 v) => Vector2.Abs(v);

    public static Vector2 FlipX(this Vector2 v) => v with { X = -v.X };

    public static Vector2 FlipY(this Vector2 v) => v with { Y = -v.Y };

    public static bool IsValid(this Vector2 v) => v.X.IsValid() && v.Y.IsValid();

    public static bool WithinTolerance(this Vector2 a, Vector2 b, float tolerance = MathUtilities.ZeroTolerance) => Vector2.DistanceSquared(a, b) < tolerance * tolerance;

    /// <summary>The vector with another component 0 or 1.</summary>
    public static Vector2 SetAxis(this Vector2 v, int index, float value)
    {
        v[index] = value;
        return v;
    }
}
