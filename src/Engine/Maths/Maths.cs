namespace Engine;

/// <summary>What <see cref="System.Numerics"/> lacks. Angles are in degrees; the space is left-handed: x right, y up, z forward.</summary>
public static class Maths
{
    public const float DegreesToRadians = MathF.PI / 180;
    public const float RadiansToDegrees = 180 / MathF.PI;

    /// <summary>Vectors shorter than this have no direction.</summary>
    private const float Tiny = 1e-5f;

    public static float Clamp01(float value) => Math.Clamp(value, 0, 1);

    /// <summary>From a to b, clamped to them.</summary>
    public static float Lerp(float a, float b, float t) => a + ((b - a) * Clamp01(t));

    public static float LerpUnclamped(float a, float b, float t) => a + ((b - a) * t);

    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => Vector3.Lerp(a, b, Clamp01(t));

    /// <summary>Where a value lies between a and b, from 0 to 1; 0 when they are the same.</summary>
    public static float InverseLerp(float a, float b, float value) => a == b ? 0 : Clamp01((value - a) / (b - a));

    public static float MoveTowards(float current, float target, float maxStep) =>
        Math.Abs(target - current) <= maxStep ? target : current + (Math.Sign(target - current) * maxStep);

    public static Vector3 MoveTowards(Vector3 current, Vector3 target, float maxStep)
    {
        Vector3 way = target - current;
        float length = way.Length();
        return length <= maxStep || length < float.Epsilon ? target : current + (way / length * maxStep);
    }

    /// <summary>Wraps a value into 0 up to length.</summary>
    public static float Repeat(float value, float length) => Math.Clamp(value - (MathF.Floor(value / length) * length), 0, length);

    public static float PingPong(float value, float length) => length - Math.Abs(Repeat(value, length * 2) - length);

    /// <summary>The shortest turn from one angle to another, from -180 to 180.</summary>
    public static float DeltaAngle(float from, float to)
    {
        float delta = Repeat(to - from, 360);
        return delta > 180 ? delta - 360 : delta;
    }

    public static float LerpAngle(float a, float b, float t) => a + (DeltaAngle(a, b) * Clamp01(t));

    /// <summary>Moves a value like a spring without overshoot; it takes about <paramref name="smoothTime"/> seconds.</summary>
    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float maxSpeed, float delta)
    {
        if (delta <= 0)
        {
            return current;
        }
        smoothTime = Math.Max(0.0001f, smoothTime);
        float omega = 2 / smoothTime, x = omega * delta;
        float decay = 1 / (1 + x + (0.48f * x * x) + (0.235f * x * x * x));
        float longest = maxSpeed * smoothTime;
        float change = Math.Clamp(current - target, -longest, longest);
        float end = current - change;
        float step = (velocity + (omega * change)) * delta;
        velocity = (velocity - (omega * step)) * decay;
        float result = end + ((change + step) * decay);
        if (target > current == result > target)
        {
            velocity = 0;
            return target;
        }
        return result;
    }

    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime) =>
        SmoothDamp(current, target, ref velocity, smoothTime, float.PositiveInfinity, Time.Delta);

    public static Vector3 SmoothDamp(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime, float maxSpeed, float delta)
    {
        if (delta <= 0)
        {
            return current;
        }
        smoothTime = Math.Max(0.0001f, smoothTime);
        float omega = 2 / smoothTime, x = omega * delta;
        float decay = 1 / (1 + x + (0.48f * x * x) + (0.235f * x * x * x));
        Vector3 change = ClampLength(current - target, maxSpeed * smoothTime);
        Vector3 end = current - change;
        Vector3 step = (velocity + (omega * change)) * delta;
        velocity = (velocity - (omega * step)) * decay;
        Vector3 result = end + ((change + step) * decay);
        if (Vector3.Dot(target - current, result - target) > 0)
        {
            velocity = Vector3.Zero;
            return target;
        }
        return result;
    }

    public static Vector3 SmoothDamp(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime) =>
        SmoothDamp(current, target, ref velocity, smoothTime, float.PositiveInfinity, Time.Delta);

    /// <summary>The vector with length 1, or zero when it has nearly no length.</summary>
    public static Vector3 Normalise(Vector3 v)
    {
        float length = v.Length();
        return length > Tiny ? v / length : Vector3.Zero;
    }

    public static Vector3 ClampLength(Vector3 v, float longest) =>
        v.LengthSquared() > longest * longest ? v / v.Length() * longest : v;

    /// <summary>The part of a vector along another one; zero when that has nearly no length.</summary>
    public static Vector3 Project(Vector3 v, Vector3 onto)
    {
        float square = onto.LengthSquared();
        return square < Tiny * Tiny ? Vector3.Zero : onto * (Vector3.Dot(v, onto) / square);
    }

    public static Vector3 ProjectOnPlane(Vector3 v, Vector3 normal) => v - Project(v, normal);

    /// <summary>The angle between two directions, 0 to 180; 0 when one has nearly no length.</summary>
    public static float Angle(Vector3 from, Vector3 to)
    {
        float lengths = MathF.Sqrt(from.LengthSquared() * to.LengthSquared());
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(from, to) / lengths, -1, 1)) * RadiansToDegrees;
    }

    public static float Angle(Quaternion a, Quaternion b)
    {
        float dot = Math.Min(Math.Abs(Quaternion.Dot(a, b)), 1);
        return dot > 1 - 1e-6f ? 0 : MathF.Acos(dot) * 2 * RadiansToDegrees;
    }

    /// <summary>A turn by an angle about an axis; no turn when the axis has nearly no length.</summary>
    public static Quaternion AngleAxis(float degrees, Vector3 axis)
    {
        axis = Normalise(axis);
        return axis == Vector3.Zero ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(axis, degrees * DegreesToRadians);
    }

    /// <summary>Turned about z first, then x, then y.</summary>
    public static Quaternion Euler(Vector3 degrees) => Euler(degrees.X, degrees.Y, degrees.Z);

    public static Quaternion Euler(float x, float y, float z) =>
        Quaternion.CreateFromYawPitchRoll(y * DegreesToRadians, x * DegreesToRadians, z * DegreesToRadians);

    /// <summary>The angles, each from 0 to 360, from which <see cref="Euler(Vector3)"/> makes the same rotation.</summary>
    public static Vector3 EulerAngles(Quaternion q)
    {
        float sin = 2 * ((q.W * q.X) - (q.Y * q.Z));
        float x, y, z;
        if (Math.Abs(sin) > 0.99999f)
        {
            x = MathF.CopySign(MathF.PI / 2, sin);
            y = 2 * MathF.Atan2(q.Y, q.W);
            z = 0;
        }
        else
        {
            x = MathF.Asin(sin);
            y = MathF.Atan2(2 * ((q.W * q.Y) + (q.Z * q.X)), 1 - (2 * ((q.X * q.X) + (q.Y * q.Y))));
            z = MathF.Atan2(2 * ((q.W * q.Z) + (q.X * q.Y)), 1 - (2 * ((q.X * q.X) + (q.Z * q.Z))));
        }
        return new Vector3(Positive(x), Positive(y), Positive(z));

        static float Positive(float radians)
        {
            float degrees = radians * RadiansToDegrees;
            return degrees < 0 ? degrees + 360 : degrees;
        }
    }

    public static Quaternion LookRotation(Vector3 forward) => LookRotation(forward, Vector3.UnitY);

    /// <summary>Turns z to a direction and y as near to another as possible. Zero gives no turn; parallel directions give some upright one.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        forward = Normalise(forward);
        if (forward == Vector3.Zero)
        {
            return Quaternion.Identity;
        }
        Vector3 right = Normalise(Vector3.Cross(up, forward));
        if (right == Vector3.Zero)
        {
            return FromTo(Vector3.UnitZ, forward);
        }
        Vector3 realUp = Vector3.Cross(forward, right);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            right.X, right.Y, right.Z, 0,
            realUp.X, realUp.Y, realUp.Z, 0,
            forward.X, forward.Y, forward.Z, 0,
            0, 0, 0, 1)));
    }

    /// <summary>The shortest turn from one direction to another.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        from = Normalise(from);
        to = Normalise(to);
        float dot = Vector3.Dot(from, to);
        if (from == Vector3.Zero || to == Vector3.Zero || dot > 1 - 1e-7f)
        {
            return Quaternion.Identity;
        }
        if (dot < -1 + 1e-6f)
        {
            Vector3 side = Math.Abs(from.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY;
            return AngleAxis(180, Vector3.Cross(from, side));
        }
        Vector3 axis = Vector3.Cross(from, to);
        return Quaternion.Normalize(new Quaternion(axis, 1 + dot));
    }

    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees)
    {
        float angle = Angle(from, to);
        return angle <= maxDegrees || angle == 0 ? to : Quaternion.Slerp(from, to, maxDegrees / angle);
    }

    /// <summary>Turns a direction towards another one and changes its length towards the other's.</summary>
    public static Vector3 RotateTowards(Vector3 from, Vector3 to, float maxDegrees, float maxLengthStep)
    {
        float length = MoveTowards(from.Length(), to.Length(), maxLengthStep);
        Quaternion turn = RotateTowards(Quaternion.Identity, FromTo(from, to), maxDegrees);
        return Normalise(Vector3.Transform(from, turn)) * length;
    }

    /// <summary>From one direction to another along the arc between them.</summary>
    public static Vector3 Slerp(Vector3 a, Vector3 b, float t)
    {
        t = Clamp01(t);
        float length = LerpUnclamped(a.Length(), b.Length(), t);
        Quaternion turn = Quaternion.Slerp(Quaternion.Identity, FromTo(a, b), t);
        return Normalise(Vector3.Transform(a, turn)) * length;
    }

    /// <summary>Divides axis by axis; where the divisor is zero, so is the result.</summary>
    public static Vector3 DivideOrZero(Vector3 a, Vector3 b) => new(
        b.X == 0 ? 0 : a.X / b.X,
        b.Y == 0 ? 0 : a.Y / b.Y,
        b.Z == 0 ? 0 : a.Z / b.Z);

    public static bool Approximately(float a, float b) =>
        Math.Abs(b - a) < Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), float.Epsilon * 8);
}
