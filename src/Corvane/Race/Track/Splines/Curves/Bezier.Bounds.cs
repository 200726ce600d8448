namespace Corvane.Race.Track;

public static partial class Bezier
{
    private const int MostIterations = 11;
    private const float Exactness = 0.001f;

    /// <summary>Where the curve turns back along x, looked for from a value of t on; 0 when it is not found.</summary>
    public static float NewtonRaphsonIterationX(float startPoint, in SplineControlsPoints c) => NewtonRaphsonIteration(startPoint, c, axis: 0);

    /// <summary>The same along z.</summary>
    public static float NewtonRaphsonIterationZ(float startPoint, in SplineControlsPoints c) => NewtonRaphsonIteration(startPoint, c, axis: 2);

    /// <summary>The box round a curve, along the axes of the world. Curves of the road hardly turn back along y: there the ends count.</summary>
    public static void CalculateBoundsAxisAligned(out Vector3 min, out Vector3 max, int numSteps, in SplineControlsPoints c)
    {
        (min, max) = (Vector3.Min(c.controlPt0, c.controlPt3), Vector3.Max(c.controlPt0, c.controlPt3));
        for (int i = 0; i <= numSteps; i++)
        {
            float start = (float)i / numSteps;
            Widen(NewtonRaphsonIterationX(start, c), c, ref min, ref max);
            Widen(NewtonRaphsonIterationZ(start, c), c, ref min, ref max);
        }
    }

    /// <summary>The eight corners of a box that lies along the line from the curve's start to its end.</summary>
    public static void CalculateBounds(Vector3[] box, int numSteps, in SplineControlsPoints c)
    {
        Quaternion straight = Maths.FromTo(c.controlPt3 - c.controlPt0, Vector3.UnitZ), back = Quaternion.Inverse(straight);
        Vector3 origin = c.controlPt0;
        var local = new SplineControlsPoints(default, Turn(c.controlPt1), Turn(c.controlPt2), Turn(c.controlPt3));
        CalculateBoundsAxisAligned(out Vector3 low, out Vector3 high, numSteps, local);
        for (int i = 0; i < 8; i++)
        {
            // round the floor of the box, then round its ceiling
            var corner = new Vector3(i % 4 < 2 ? low.X : high.X, i < 4 ? low.Y : high.Y, i % 4 is 1 or 2 ? high.Z : low.Z);
            box[i] = Vector3.Transform(corner, back) + origin;
        }

        Vector3 Turn(Vector3 point) => Vector3.Transform(point - origin, straight);
    }

    private static void Widen(float t, in SplineControlsPoints c, ref Vector3 min, ref Vector3 max)
    {
        if (t is > 0 and < 1)
        {
            Vector3 point = PointAlongSpline(t, c);
            (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        }
    }

    private static float NewtonRaphsonIteration(float startPoint, in SplineControlsPoints c, int axis)
    {
        float t = startPoint;
        for (int i = 0; i < MostIterations; i++)
        {
            float next = t - (DerivativeAlongBezier(t, c)[axis] / SecondDerivativeAlongBezier(t, c)[axis]);
            if (Math.Abs(next - t) < Exactness)
            {
                return t;
            }
            t = next;
        }
        return 0;
    }
}
