using System.Globalization;

namespace Quillon;

/// <summary>Small formulas that several systems share. Angles are in degrees.</summary>
public static class MathUtilities
{
    public const float ZeroTolerance = 0.0001f;
    public const int DegreesInCircle = 360;
    public const int DegreesInSemiCircle = 180;
    public const float RadiansInCircle = MathF.Tau;
    public const float RadiansInSemiCircle = MathF.PI;

    /// <summary>Whether a value lies less than the tolerance away from another one.</summary>
    public static bool WithinTolerance(double value, double target, double tolerance = ZeroTolerance) => value > target - tolerance && value < target + tolerance;

    /// <summary>Whether a value lies between two bounds, or on one; they may come in either order.</summary>
    public static bool WithinRange(double value, double min, double max) => WithinRangeWithTolerance(value, min, max, 0);

    public static bool WithinRangeWithTolerance(double value, double min, double max, double tolerance = ZeroTolerance) =>
        Math.Min(min, max) - tolerance <= value && value <= Math.Max(min, max) + tolerance;

    public static float ClampToZero(float value, float zeroTolerance = ZeroTolerance) => Math.Abs(value) < zeroTolerance ? 0 : value;

    /// <summary>A whole number close by, or the value. Below zero only 0 itself attracts.</summary>
    public static float ClampToInt(float value, float zeroTolerance = ZeroTolerance)
    {
        float whole = (int)(value + 0.5f);
        return WithinTolerance(value, whole, zeroTolerance) ? whole : value;
    }

    /// <summary>The closest point of an endless line; the direction has the length 1.</summary>
    public static Vector3 GetClosestPointOnLine(Vector3 origin, Vector3 direction, Vector3 point) => origin + (direction * Vector3.Dot(direction, point - origin));

    public static Vector3 GetClosestPointOnFiniteLine(Vector3 origin, Vector3 end, Vector3 point)
    {
        Vector3 way = end - origin;
        float length = way.Length();
        return length <= ZeroTolerance ? origin : origin + (way / length * Math.Clamp(Vector3.Dot(way / length, point - origin), 0, length));
    }

    /// <summary>The same direction above -180 and up to 180.</summary>
    public static float ShortestAngle(float angle)
    {
        float turned = MathF.IEEERemainder(angle, DegreesInCircle);
        return turned == -DegreesInSemiCircle ? DegreesInSemiCircle : turned;
    }

    /// <summary>A number between two others of any numeric type; integers are rounded, halfway to the even one.</summary>
    public static T? Lerp<T>(T? a, T? b, float t)
    {
        if (a is null || b is null)
        {
            return default;
        }
        float mixed = Engine.Maths.Lerp(Convert.ToSingle(a, CultureInfo.InvariantCulture), Convert.ToSingle(b, CultureInfo.InvariantCulture), t);
        return (T)Convert.ChangeType(mixed, Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T), CultureInfo.InvariantCulture);
    }

    public static float NormalisedToPercent(float value) => value * 100;

    public static float PercentToNormalised(float value) => value * 0.01f;

    /// <summary>The parabola a·x² + b·x + c through three points, as (a, b, c).</summary>
    public static Vector3 QuadraticFromPoints(float x0, float y0, float x1, float y1, float x2, float y2)
    {
        float first = (y1 - y0) / (x1 - x0), second = (y2 - y1) / (x2 - x1);
        float a = (second - first) / (x2 - x0), b = first - (a * (x0 + x1));
        return new Vector3(a, b, y0 - (a * x0 * x0) - (b * x0));
    }

    public static float QuadraticEvaluate(float x, Vector3 quadratic) => (quadratic.X * x * x) + (quadratic.Y * x) + quadratic.Z;

    /// <summary>The nearest multiple; halfway the even one.</summary>
    public static int RoundToMultipleOf(float number, int multiple) => multiple == 0 ? 0 : multiple * (int)MathF.Round(number / multiple);

    public static float RoundToMultipleOf(float number, float multiple) => MathF.Round(number / multiple) * multiple;

    public static int FloorToMultipleOf(float number, int multiple) => multiple == 0 ? 0 : multiple * (int)MathF.Floor(number / multiple);

    public static float FloorToMultipleOf(float number, float multiple) => MathF.Floor(number / multiple) * multiple;

    public static Vector2 GetEllipseNormal(float ellipseAngle, float width, float height)
    {
        (float sin, float cos) = MathF.SinCos(ellipseAngle * Engine.Maths.DegreesToRadians);
        var normal = new Vector2(cos * width, sin * height);
        return normal.Length() > 0.00001f ? Vector2.Normalize(normal) : Vector2.Zero;
    }

    public static float GetEllipseNormalAngle(float ellipseAngle, float width, float height) => AngleOf(GetEllipseNormal(ellipseAngle, width, height));

    public static float GetEllipseAngleFromNormal(Vector2 ellipseNormal, float width, float height) => AngleOf(ellipseNormal / new Vector2(width, height));

    /// <summary>The same for the angle of the normal; the result stays in its turn.</summary>
    public static float GetEllipseAngleFromNormal(float normalAngle, float width, float height)
    {
        (float sin, float cos) = MathF.SinCos(normalAngle * Engine.Maths.DegreesToRadians);
        return MatchAngleToRevolutions(GetEllipseAngleFromNormal(new Vector2(cos, sin), width, height), (int)MathF.Floor(normalAngle / DegreesInCircle));
    }

    /// <summary>The same direction in another turn.</summary>
    public static float MatchAngleToRevolutions(float angle, int revolutionCount) => angle + ((revolutionCount - (int)MathF.Floor(angle / DegreesInCircle)) * DegreesInCircle);

    /// <summary>Where the line from the middle of an ellipse to a point meets it.</summary>
    public static Vector2 ClosestPointOnEllipse(Vector2 point, float rx, float ry)
    {
        float reach = (point / new Vector2(rx, ry)).Length();
        return reach == 0 ? new Vector2(rx, 0) : point / reach;
    }

    /// <summary>A point of a ring: the first angle runs along it, the second one around its tube.</summary>
    public static Vector3 CalculateTorusPosition(float circleAngle, float tubeAngle, float tubeRadius, Vector3 segmentRadius)
    {
        (float sinCircle, float cosCircle) = MathF.SinCos(circleAngle * Engine.Maths.DegreesToRadians);
        (float sinTube, float cosTube) = MathF.SinCos(tubeAngle * Engine.Maths.DegreesToRadians);
        return new Vector3(sinCircle * (segmentRadius.X + (cosTube * tubeRadius)), sinTube * segmentRadius.Y, cosCircle * (segmentRadius.Z + (cosTube * tubeRadius)));
    }

    /// <summary>Brings a value between two bounds and says whether it was outside.</summary>
    public static bool TryClamp<T>(ref T value, T min, T max) where T : INumber<T>
    {
        T clamped = value < min ? min : value <= max ? value : max;
        bool changed = clamped != value;
        value = clamped;
        return changed;
    }

    /// <summary>The point that three planes have in common.</summary>
    public static Vector3 PlaneIntersect(Plane a, Plane b, Plane c)
    {
        Vector3 bc = Vector3.Cross(b.Normal, c.Normal);
        Vector3 sum = (a.D * bc) + (b.D * Vector3.Cross(c.Normal, a.Normal)) + (c.D * Vector3.Cross(a.Normal, b.Normal));
        return -sum / Vector3.Dot(a.Normal, bc);
    }

    private static float AngleOf(Vector2 direction) => MathF.Atan2(direction.Y, direction.X) * Engine.Maths.RadiansToDegrees;
}
