namespace Quillon;

/// <summary>What vectors with three components lack. Angles are in degrees.</summary>
public static class Vector3Extensions
{
    public static Vector3Int CeilToInt(this Vector3 v) => new(MathF.Ceiling(v.X).ToInt(), MathF.Ceiling(v.Y).ToInt(), MathF.Ceiling(v.Z).ToInt());

    /// <summary>The nearest whole numbers; halfway the even ones.</summary>
    public static Vector3Int RoundToInt(this Vector3 v) => new(MathF.Round(v.X).ToInt(), MathF.Round(v.Y).ToInt(), MathF.Round(v.Z).ToInt());

    /// <summary>The components without their decimals: below zero this rounds up.</summary>
    public static Vector3Int FloorToInt(this Vector3 v) => new(v.X.ToInt(), v.Y.ToInt(), v.Z.ToInt());

    public static Vector2 xy(this Vector3 v) => new(v.X, v.Y);

    public static Vector2 xz(this Vector3 v) => new(v.X, v.Z);

    public static Vector2 yz(this Vector3 v) => new(v.Y, v.Z);

    public static Vector2 yx(this Vector3 v) => new(v.Y, v.X);

    public static Vector2 zx(this Vector3 v) => new(v.Z, v.X);

    public static Vector2 zy(this Vector3 v) => new(v.Z, v.Y);

    /// <summary>The part along the ground.</summary>
    public static Vector3 XZ(this Vector3 v) => v with { Y = 0 };

    public static Vector3 Divide(this Vector3 a, Vector3 b) => a / b;

    public static Vector3 Min(this Vector3 a, Vector3 b) => Vector3.MinNative(a, b);

    public static Vector3 Max(this Vector3 a, Vector3 b) => Vector3.MaxNative(a, b);

    public static Vector3 Abs(this Vector3 v) => Vector3.Abs(v);

    public static bool IsValid(this Vector3 v) => v.X.IsValid() && v.Y.IsValid() && v.Z.IsValid();

    public static bool WithinTolerance(this Vector3 a, Vector3 b, float tolerance = MathUtilities.ZeroTolerance) => Vector3.DistanceSquared(a, b) < tolerance * tolerance;

    public static Vector3 ClampToZero(this Vector3 v, float zeroTolerance = MathUtilities.ZeroTolerance) =>
        new(MathUtilities.ClampToZero(v.X, zeroTolerance), MathUtilities.ClampToZero(v.Y, zeroTolerance), MathUtilities.ClampToZero(v.Z, zeroTolerance));

    public static Vector3 ClampToInt(this Vector3 v, float zeroTolerance = MathUtilities.ZeroTolerance) =>
        new(MathUtilities.ClampToInt(v.X, zeroTolerance), MathUtilities.ClampToInt(v.Y, zeroTolerance), MathUtilities.ClampToInt(v.Z, zeroTolerance));

    public static Vector3 LerpUnclamped(this Vector3 from, Vector3 to, float t) => from + ((to - from) * t);

    /// <summary>From one direction to another along the arc between them; at an end, only that end is asked for.</summary>
    public static Vector3 SlerpClamped(Func<Vector3> fromFn, Func<Vector3> toFn, float t) =>
        t <= 0 ? fromFn() : t >= 1 ? toFn() : Engine.Maths.Slerp(fromFn(), toFn(), t);

    /// <summary>Moves on each axis by at most the amount for it.</summary>
    public static Vector3 MoveTowards(this Vector3 from, Vector3 to, Vector3 amount) => new(
        Engine.Maths.MoveTowards(from.X, to.X, amount.X), Engine.Maths.MoveTowards(from.Y, to.Y, amount.Y), Engine.Maths.MoveTowards(from.Z, to.Z, amount.Z));

    /// <summary>Follows a target with a smooth time for each axis.</summary>
    public static Vector3 SmoothDampIndependentAxis(this Vector3 current, Vector3 target, ref Vector3 velocity, Vector3 smoothTime) =>
        SmoothDamp(current, target, target, ref velocity, smoothTime, Engine.Time.Delta);

    /// <summary>The same for angles; each axis takes the short way round.</summary>
    public static Vector3 SmoothDampAngleIndependentAxis(this Vector3 current, Vector3 target, ref Vector3 velocity, Vector3 smoothTime) =>
        SmoothDampAngleIndependentAxis(current, target, ref velocity, smoothTime, Engine.Time.Delta);

    public static Vector3 SmoothDampAngleIndependentAxis(this Vector3 current, Vector3 target, ref Vector3 velocity, Vector3 smoothTime, float deltaTime)
    {
        var way = new Vector3(Engine.Maths.DeltaAngle(current.X, target.X), Engine.Maths.DeltaAngle(current.Y, target.Y), Engine.Maths.DeltaAngle(current.Z, target.Z));
        return deltaTime == 0 ? current : SmoothDamp(current, target, current + way, ref velocity, smoothTime, deltaTime);
    }

    public static Vector3 ExtractTranslationFromMatrix(this Matrix4x4 matrix) => matrix.Translation;

    public static Vector3 ExtractScale(this Matrix4x4 matrix) => new(matrix.X.Length(), matrix.Y.Length(), matrix.Z.Length());

    /// <summary>The scale of a matrix that may mirror: then the first component is below zero.</summary>
    public static Vector3 ExtractScaleNegativeX(this Matrix4x4 matrix)
    {
        Vector3 scale = matrix.ExtractScale();
        bool isMirrored = Vector3.Dot(Vector3.Cross(matrix.X.AsVector3(), matrix.Y.AsVector3()), matrix.Z.AsVector3()) < 0;
        return isMirrored ? scale with { X = -scale.X } : scale;
    }

    /// <summary>The angle between two directions, positive when the cross product lies on the normal's side.</summary>
    public static float SignedVectorAngle(this Vector3 referenceVector, Vector3 otherVector, Vector3 normal) =>
        Engine.Maths.Angle(referenceVector, otherVector) * referenceVector.SignOfAngle(otherVector, normal);

    /// <summary>1 or -1, whichever the angle between two directions has.</summary>
    public static float SignOfAngle(this Vector3 referenceVector, Vector3 otherVector, Vector3 normal) =>
        Vector3.Dot(normal, Vector3.Cross(referenceVector, otherVector)) >= 0 ? 1 : -1;

    /// <summary>The angle between two directions as they appear along the normal, which has the length 1.</summary>
    public static float SignedVectorAngleOnPlane(this Vector3 referenceVector, Vector3 otherVector, Vector3 normal) =>
        SignedVectorAngle(referenceVector - (normal * Vector3.Dot(referenceVector, normal)), otherVector - (normal * Vector3.Dot(otherVector, normal)), normal);

    /// <summary>Moves a point to the foot of its perpendicular on a line, if that lies between the line's ends.</summary>
    /// <param name="lineLength">The distance of the ends for callers who know it, or 0.</param>
    public static bool ProjectPointOnLine(Vector3 vA, Vector3 vB, ref Vector3 vPoint, float lineLength = 0)
    {
        lineLength = lineLength == 0 ? Vector3.Distance(vA, vB) : lineLength;
        Vector3 direction = (vB - vA) / lineLength;
        float along = Vector3.Dot(vPoint - vA, direction);
        if (along >= 0 && along <= lineLength)
        {
            vPoint = vA + (direction * along);
            return true;
        }
        return false;
    }

    /// <summary>A point of a level circle, counted from the x axis.</summary>
    public static Vector3 PointOnCircleWithFixedY(this Vector3 centre, float angleInRadians, float distance, float fixedY) =>
        new(centre.X + (MathF.Cos(angleInRadians) * distance), fixedY, centre.Z + (MathF.Sin(angleInRadians) * distance));

    /// <summary>The same, counted from the z axis.</summary>
    public static Vector3 PointOnCircleWithFixedYLHS(this Vector3 centre, float angleInRadians, float distance, float fixedY) =>
        new(centre.X + (MathF.Sin(angleInRadians) * distance), fixedY, centre.Z + (MathF.Cos(angleInRadians) * distance));

    /// <summary>Writes a vector as "(1.00, 2.50, -3.00)", the same on every machine.</summary>
    public static string ToDebugString(this Vector3 v, int numDecimalPlaces = 2) => NumericExtensions.ToDebugString([v.X, v.Y, v.Z], numDecimalPlaces);

    /// <summary>Reads what <see cref="ToDebugString"/> writes.</summary>
    public static bool TryParse(string? sVector, ref Vector3 result)
    {
        Span<float> numbers = stackalloc float[3];
        bool isVector = NumericExtensions.TryParse(sVector, numbers);
        result = isVector ? new Vector3(numbers) : result;
        return isVector;
    }

    /// <summary>Follows an aim on those axes that have not reached the target.</summary>
    private static Vector3 SmoothDamp(Vector3 current, Vector3 target, Vector3 aim, ref Vector3 velocity, Vector3 smoothTime, float deltaTime)
    {
        Vector3 result = target;
        for (int axis = 0; axis < 3; axis++)
        {
            if (current[axis] != target[axis])
            {
                float speed = velocity[axis];
                result[axis] = Engine.Maths.SmoothDamp(current[axis], aim[axis], ref speed, smoothTime[axis], float.PositiveInfinity, deltaTime);
                velocity[axis] = speed;
            }
        }
        return result;
    }
}
