/*
 * Checks number, vector, quaternion, matrix and rectangle helpers against figures worked out by
 * hand. The tests share no state and may run in whatever order. Several feed a row of inputs
 * through Select and compare the whole row, so a wrong entry shows beside its neighbours. The
 * inputs sit mostly on edges, such as halves, wrapped angles, mirrored scales, overflow and
 * division by zero, so the expected values fix the rounding and limits that callers meet.
 */
using System.Numerics;

namespace Quillon.Tests;

/// <summary>Formulas against worked figures.</summary>
public class MathsTests
{
    [Fact]
    public void Numbers_snap_round_and_wrap()
    {
        // Together these two lines hold the default tolerance between 0.00005 and 0.0002.
        Assert.True(MathUtilities.WithinTolerance(1.00005f, 1));
        Assert.False(MathUtilities.WithinTolerance(1.0002f, 1));
        // The limits come in falling order here, 10 before 0, and 5 still counts as between them.
        Assert.True(MathUtilities.WithinRange(5, 10, 0));
        // Snapping goes only to the integer just above: 2.99995 becomes 3 and -0.00005 becomes 0,
        // while -1.99995, just as near to -2 below it, stays as it is.
        Assert.Equal([3, 2.9f, -1.99995f, 0], new[] { 2.99995f, 2.9f, -1.99995f, -0.00005f }.Select(value => MathUtilities.ClampToInt(value)));
        // Half a turn comes out as 180 and not -180, so the range excludes its lower end; -190
        // plus 360 gives 170.
        Assert.Equal([180, 180, 180, 170], new[] { 180f, -180, 540, -190 }.Select(MathUtilities.ShortestAngle));
        // Halves go to the even multiple: 2.5 tens become 20 and 3.5 tens become 40.
        Assert.Equal([20, 40], new[] { 25f, 35 }.Select(value => MathUtilities.RoundToMultipleOf(value, 10)));
        Assert.Equal(-10, MathUtilities.FloorToMultipleOf(-5, 10));
        // The angle is first brought into one turn and then given the wanted number of turns: 370
        // gives 10, 10 with two turns gives 10 + 720 = 730, and -10 gives 350.
        Assert.Equal([10, 730, 350], new[] { (370f, 0), (10, 2), (-10, 0) }.Select(angle => MathUtilities.MatchAngleToRevolutions(angle.Item1, angle.Item2)));
        // Between whole numbers the result is rounded, 2.5 to 2 and 3.5 to 4, and a t of 1.5 is
        // held at the end value.
        Assert.Equal([2, 4, 10], new[] { 0.25f, 0.35f, 1.5f }.Select(t => MathUtilities.Lerp(0, 10, t)));
        Assert.Equal([0, -1], new[] { 0.1f, 0.01f }.Select(tolerance => 1f.CompareTo(1.05f, tolerance)));
    }

    [Fact]
    public void Shapes_meet_where_they_should()
    {
        Assert.Equal(new Vector3(1, 0, 0), MathUtilities.QuadraticFromPoints(0, 0, 1, 1, 2, 4));
        // The first two points have the same height, yet the same parabola, x squared, comes out.
        Assert.Equal(new Vector3(1, 0, 0), MathUtilities.QuadraticFromPoints(-1, 1, 1, 1, 2, 4));
        Assert.Equal(new Vector3(0, 0, 3), MathUtilities.CalculateTorusPosition(0, 0, 1, new Vector3(2, 1, 2)));
        Assert.Equal(new Vector2(1, 0), MathUtilities.ClosestPointOnEllipse(new Vector2(2, 0), 1, 1));
        Assert.Equal(new Vector2(0, -3), MathUtilities.ClosestPointOnEllipse(new Vector2(0, -1), 2, 3));
        // A plane holds the points where normal · p + D is 0, so a D of -1 on the X axis means x =
        // 1.
        Assert.Equal(new Vector3(1, 2, 3), MathUtilities.PlaneIntersect(new Plane(1, 0, 0, -1), new Plane(0, 1, 0, -2), new Plane(0, 0, 1, -3)));
        // The point projects to x = 9, past the end of the line, and is held at the end, x = 4.
        Assert.Equal(new Vector3(4, 0, 0), MathUtilities.GetClosestPointOnFiniteLine(Vector3.Zero, new Vector3(4, 0, 0), new Vector3(9, 3, 0)));
        (Vector3 a, Vector3 b, Vector3 c) = (Vector3.Zero, Vector3.UnitX, Vector3.UnitY);
        Assert.Equal(new Barycentric(1, 0, 0), new Barycentric(a, b, c, a));
        // Minus c has the weights 2, 0 and -1; the negative one puts it outside the triangle.
        Assert.False(new Barycentric(a, b, c, -c).IsInside);
        var point = new Vector3(5, 3, 0);
        Assert.True(Vector3Extensions.ProjectPointOnLine(Vector3.Zero, new Vector3(10, 0, 0), ref point));
        Assert.Equal(new Vector3(5, 0, 0), point);
    }

    [Fact]
    public void Angles_know_their_sides()
    {
        // The sign follows the cross product: X × Z is -Y, which points against the given axis, so
        // the angle is negative.
        Assert.Equal(-90, Vector3.UnitX.SignedVectorAngle(Vector3.UnitZ, Vector3.UnitY), 3);
        Assert.Equal(90, Vector3.UnitX.SignedVectorAngle(-Vector3.UnitZ, Vector3.UnitY), 3);
        // With their Y parts dropped, the vectors are X and Z, the same pair as in the first
        // check.
        Assert.Equal(-90, new Vector3(1, 1, 0).SignedVectorAngleOnPlane(new Vector3(0, 1, 1), Vector3.UnitY), 3);
        Assert.Equal(90, Quaternion.Identity.SignedAngle(Engine.Maths.AngleAxis(90, Vector3.UnitY), Vector3.UnitY), 3);
        Assert.Equal(-90, Quaternion.Identity.SignedAngle(Engine.Maths.AngleAxis(90, Vector3.UnitY), -Vector3.UnitY), 3);
        // 270 degrees one way is reported as 90 the other way.
        Assert.Equal(-90, Quaternion.Identity.SignedAngle(Engine.Maths.AngleAxis(270, Vector3.UnitY), Vector3.UnitY), 3);
        Vector3 speed = default;
        // From 350 to 10 the short way leads up through 360, so the value climbs toward 370
        // instead of falling by 340.
        Assert.InRange(new Vector3(350, 0, 0).SmoothDampAngleIndependentAxis(new Vector3(10, 0, 0), ref speed, Vector3.One, 0.1f).X, 350, 370);
    }

    [Fact]
    public void Vectors_become_whole()
    {
        // The fraction is cut off toward zero: -1.5 becomes -1, not -2.
        Assert.Equal(new Vector3Int(-1, 2, 0), new Vector3(-1.5f, 2.7f, 0).FloorToInt());
        Assert.Equal(new Vector3Int(2, 4, -2), new Vector3(2.5f, 3.5f, -2.5f).RoundToInt());
        Assert.Equal(new Vector3Int(-1, 2, 0), new Vector3(-1.5f, 1.2f, 0).CeilToInt());
        // Positive infinity becomes int.MinValue, while the finite 1e20 is held at int.MaxValue
        // and NaN gives 0.
        Assert.Equal(new Vector3Int(int.MinValue, int.MaxValue, 0), new Vector3(float.PositiveInfinity, 1e20f, float.NaN).FloorToInt());
    }

    [Fact]
    public void Matrices_give_back_what_they_were_made_of()
    {
        Quaternion turn = Engine.Maths.Euler(20, 130, -40);
        // Vectors are multiplied from the left here, so scale acts first, then the turn, then the
        // move.
        Matrix4x4 matrix = Matrix4x4.CreateScale(-2, 3, 4) * Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(5, 6, 7);
        Assert.Equal(new Vector3(5, 6, 7), matrix.ExtractTranslationFromMatrix());
        // A mirrored matrix does not tell which axis was flipped; this method puts the minus on X,
        // so the test mirrors X.
        Assert.True(matrix.ExtractScaleNegativeX().WithinTolerance(new Vector3(-2, 3, 4)));
        Assert.Equal(0, Engine.Maths.Angle(turn, matrix.ExtractRotationFromMatrix()), 2);
        Assert.Equal(Quaternion.Identity, default(Matrix4x4).ExtractRotationFromMatrix());
    }

    [Fact]
    public void Vectors_are_written_and_read_back()
    {
        Assert.Equal("(1.00, 2.50, -3.00)", new Vector3(1, 2.5f, -3).ToDebugString());
        Quaternion turn = default;
        Assert.True(QuaternionExtensions.TryParse(new Quaternion(1, 2, 3, 4).ToDebugString(), ref turn));
        Assert.Equal(new Quaternion(1, 2, 3, 4), turn);
        Vector3 read = default;
        Assert.True(Vector3Extensions.TryParse("(1.00, 2.50, -3.00)", ref read));
        Assert.Equal(new Vector3(1, 2.5f, -3), read);
        Assert.All(["1, 2, 3", "(1, 2)", "(1, 2, 3, 4)", "(1, b, 3)", "()"], text => Assert.False(Vector3Extensions.TryParse(text, ref read)));
    }

    [Fact]
    public void Generic_code_reckons_like_the_type()
    {
        // Division by zero gives 0, -7 / 2 is cut to -3, and int.MinValue / -1 wraps round to
        // itself where plain C# division would throw.
        Assert.Equal([0, -3, int.MinValue], new[] { (7, 0), (-7, 2), (int.MinValue, -1) }.Select(pair => GenericMaths<int>.Divide(pair.Item1, pair.Item2)));
        Assert.Equal(int.MinValue, GenericMaths<int>.Add(int.MaxValue, 1));
        // Bytes wrap modulo 256: 300 - 256 = 44, and 0 - 1 gives 255.
        Assert.Equal((44, 255, 0), (GenericMaths<byte>.Add(200, 100), GenericMaths<byte>.Subtract(0, 1), GenericMaths<byte>.Divide(7, 0)));
        Assert.Equal(sbyte.MinValue, GenericMaths<sbyte>.Divide(sbyte.MinValue, -1));
        Assert.Equal(1, GenericMaths<byte>.Divide(255, 255));
        Assert.Equal(float.PositiveInfinity, GenericMaths<float>.Divide(1, 0));
        Assert.Equal([2.5f, 4, 2], new[] { 0.25f, 1.5f, -1 }.Select(t => GenericMaths<float>.Lerp(2, 4, t)));
        Assert.Equal("", GenericMaths<string>.Add(null!, null!));
        Assert.Equal(2, GenericMaths<Colour>.Add(Colour.White, Colour.White).A);
        Assert.Equal("Type: Int32 does not support IMaths<T>.Lerp()", Assert.Throws<NotSupportedException>(() => GenericMaths<int>.Lerp(1, 2, 0)).Message);
        // The type check runs in static initialisation, so the runtime wraps its exception and the
        // real cause is the inner one.
        Assert.IsType<NotSupportedException>(Assert.Throws<TypeInitializationException>(GenericMaths<bool>.Initialise).InnerException);
        Assert.IsType<InvalidCastException>(Assert.Throws<TypeInitializationException>(GenericMaths<DayOfWeek>.Initialise).InnerException);
    }

    [Fact]
    public void AWayLeavesARectangleAtItsEdge()
    {
        var rect = new Rect(0, 0, 10, 10);
        Assert.Equal(new Vector2(10, 5), rect.ProjectToEdge(new(5, 5), new(15, 5)));
        Assert.Equal(new Vector2(8, 5), rect.ProjectToEdge(new(5, 5), new(8, 5)));
        // A negative width reaches left from X: 10 - 4 = 6 becomes the new X, with width 4.
        Assert.Equal(new Rect(6, 0, 4, 2), new Rect(10, 0, -4, 2).Absolute());
    }
}
