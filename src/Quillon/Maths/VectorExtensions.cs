using System.Globalization;

namespace Quillon;

/// <summary>Operations on vectors, rotations and numbers that the engine's own types lack. Angles are in degrees.</summary>
public static class VectorExtensions
{
    /// <summary>The part along the ground.</summary>
    public static Vector3 XZ(this Vector3 v) => v with { Y = 0 };

    /// <summary>A place on a map, put on the ground.</summary>
    public static Vector3 ToXZ(this Vector2 v) => new(v.X, 0, v.Y);

    public static Vector2 FlipX(this Vector2 v) => v with { X = -v.X };

    public static Vector2 FlipY(this Vector2 v) => v with { Y = -v.Y };

    public static bool IsValid(this float value) => float.IsFinite(value);

    public static bool IsValid(this Vector2 v) => float.IsFinite(v.X) && float.IsFinite(v.Y);

    public static bool IsValid(this Vector3 v) => float.IsFinite(v.X) && float.IsFinite(v.Y) && float.IsFinite(v.Z);

    public static bool IsValid(this Quaternion q) => float.IsFinite(q.X) && float.IsFinite(q.Y) && float.IsFinite(q.Z) && float.IsFinite(q.W);

    /// <summary>Compares, and finds numbers equal that are no further apart than the tolerance.</summary>
    public static int CompareTo(this float value, float other, float tolerance) => Math.Abs(value - other) <= tolerance ? 0 : value > other ? 1 : -1;

    public static bool WithinTolerance(this Vector3 a, Vector3 b, float tolerance = MathUtilities.ZeroTolerance) => Vector3.DistanceSquared(a, b) < tolerance * tolerance;

    /// <summary>Moves on each axis by at most the amount for it.</summary>
    public static Vector3 MoveTowards(this Vector3 from, Vector3 to, Vector3 amount) => new(
        Engine.Maths.MoveTowards(from.X, to.X, amount.X), Engine.Maths.MoveTowards(from.Y, to.Y, amount.Y), Engine.Maths.MoveTowards(from.Z, to.Z, amount.Z));

    /// <summary>Follows a target with a smooth time for each axis.</summary>
    public static Vector3 SmoothDampIndependentAxis(this Vector3 current, Vector3 target, ref Vector3 velocity, Vector3 smoothTime)
    {
        Vector3 speed = velocity, result = default;
        for (int axis = 0; axis < 3; axis++)
        {
            result[axis] = SmoothDampAxis(current[axis], target[axis], ref speed, axis, smoothTime[axis], Engine.Time.Delta);
        }
        velocity = speed;
        return result;
    }

    /// <summary>The same for angles; each axis takes the short way round.</summary>
    public static Vector3 SmoothDampAngleIndependentAxis(this Vector3 current, Vector3 target, ref Vector3 velocity, Vector3 smoothTime, float deltaTime)
    {
        if (deltaTime == 0)
        {
            return current;
        }
        Vector3 speed = velocity, result = default;
        for (int axis = 0; axis < 3; axis++)
        {
            result[axis] = SmoothDampAxis(current[axis], current[axis] + Engine.Maths.DeltaAngle(current[axis], target[axis]), ref speed, axis, smoothTime[axis], deltaTime);
        }
        velocity = speed;
        return result;
    }

    /// <summary>The angle between two directions, positive when the cross product lies on the normal's side.</summary>
    public static float SignedVectorAngle(this Vector3 referenceVector, Vector3 otherVector, Vector3 normal) =>
        Engine.Maths.Angle(referenceVector, otherVector) * (Vector3.Dot(normal, Vector3.Cross(referenceVector, otherVector)) >= 0 ? 1 : -1);

    /// <summary>The same for the directions as they appear along the normal.</summary>
    public static float SignedVectorAngleOnPlane(this Vector3 referenceVector, Vector3 otherVector, Vector3 normal) =>
        SignedVectorAngle(referenceVector - (normal * Vector3.Dot(referenceVector, normal)), otherVector - (normal * Vector3.Dot(otherVector, normal)), normal);

    /// <summary>Moves a point to the foot of its perpendicular on a line, if that lies between the line's ends.</summary>
    public static bool ProjectPointOnLine(Vector3 start, Vector3 end, ref Vector3 point)
    {
        Vector3 way = end - start;
        float share = Vector3.Dot(point - start, way) / way.LengthSquared();
        if (share is >= 0 and <= 1)
        {
            point = start + (way * share);
            return true;
        }
        return false;
    }

    /// <summary>The turn from one rotation to another about an axis, above -180 and up to 180.</summary>
    public static float SignedAngle(this Quaternion from, Quaternion to, Vector3 axis)
    {
        Quaternion delta = to * Quaternion.Inverse(from);
        var turned = new Vector3(delta.X, delta.Y, delta.Z);
        float angle = 2 * MathF.Atan2(turned.Length(), delta.W) * Engine.Maths.RadiansToDegrees;
        return MathUtilities.ShortestAngle(Vector3.Dot(turned, axis) < 0 ? -angle : angle);
    }

    /// <summary>Follows a rotation as a number follows a number.</summary>
    public static Quaternion SmoothDamp(this Quaternion current, Quaternion target, ref Quaternion velocity, float smoothTime, float maxSpeed, float deltaTime)
    {
        target = Quaternion.Dot(current, target) < 0 ? -target : target;
        Quaternion speed = velocity, result = default;
        for (int i = 0; i < 4; i++)
        {
            float axisSpeed = speed[i];
            result[i] = Engine.Maths.SmoothDamp(current[i], target[i], ref axisSpeed, smoothTime, maxSpeed, deltaTime);
            speed[i] = axisSpeed;
        }
        velocity = speed - (result * (Quaternion.Dot(result, speed) / Quaternion.Dot(result, result)));
        return result;
    }

    /// <summary>Writes a vector as "(1.00, 2.50, -3.00)", the same on every machine.</summary>
    public static string ToDebugString(this Vector3 v, int numDecimalPlaces = 2)
    {
        string format = $"F{numDecimalPlaces}";
        return $"({v.X.ToString(format, CultureInfo.InvariantCulture)}, {v.Y.ToString(format, CultureInfo.InvariantCulture)}, {v.Z.ToString(format, CultureInfo.InvariantCulture)})";
    }

    /// <summary>Reads what <see cref="ToDebugString"/> writes.</summary>
    public static bool TryParse(string text, ref Vector3 result)
    {
        string[] parts = text is ['(', .. string inner, ')'] ? inner.Split(',') : [];
        Vector3 read = default;
        for (int i = 0; i < parts.Length; i++)
        {
            if (parts.Length != 3 || !float.TryParse(parts[i], CultureInfo.InvariantCulture, out float number))
            {
                return false;
            }
            read[i] = number;
        }
        result = parts.Length == 3 ? read : result;
        return parts.Length == 3;
    }

    private static float SmoothDampAxis(float current, float target, ref Vector3 velocity, int axis, float smoothTime, float deltaTime)
    {
        float speed = velocity[axis];
        float result = current == target ? target : Engine.Maths.SmoothDamp(current, target, ref speed, smoothTime, float.PositiveInfinity, deltaTime);
        velocity[axis] = speed;
        return result;
    }
}
