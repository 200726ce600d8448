namespace Quillon;

/// <summary>What rotations lack. Angles are in degrees.</summary>
public static class QuaternionExtensions
{
    /// <summary>The rotation of a matrix; none when it has no forward direction.</summary>
    public static Quaternion ExtractRotationFromMatrix(this Matrix4x4 matrix) => Engine.Maths.LookRotation(matrix.Z.AsVector3(), matrix.Y.AsVector3());

    /// <summary>The turn from one rotation to another about an axis, above -180 and up to 180.</summary>
    public static float SignedAngle(this Quaternion from, Quaternion to, Vector3 axis)
    {
        Quaternion delta = to * Quaternion.Inverse(from);
        var turned = new Vector3(delta.X, delta.Y, delta.Z);
        float angle = 2 * MathF.Atan2(turned.Length(), delta.W) * Engine.Maths.RadiansToDegrees;
        return MathUtilities.ShortestAngle(Vector3.Dot(turned, axis) < 0 ? -angle : angle);
    }

    /// <summary>Follows a rotation as a number follows a number. The result is not normalised.</summary>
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

    public static bool IsValid(this Quaternion q) => q.X.IsValid() && q.Y.IsValid() && q.Z.IsValid() && q.W.IsValid();

    /// <summary>Writes a rotation as "(0.00, 0.00, 0.00, 1.00)", the same on every machine.</summary>
    public static string ToDebugString(this Quaternion q, int numDecimalPlaces = 2) => NumericExtensions.ToDebugString([q.X, q.Y, q.Z, q.W], numDecimalPlaces);

    /// <summary>Reads what <see cref="ToDebugString"/> writes.</summary>
    public static bool TryParse(string? sQuaternion, ref Quaternion result)
    {
        Span<float> numbers = stackalloc float[4];
        bool isQuaternion = NumericExtensions.TryParse(sQuaternion, numbers);
        result = isQuaternion ? new Quaternion(numbers[0], numbers[1], numbers[2], numbers[3]) : result;
        return isQuaternion;
    }
}
