namespace Quillon.Curves;

/// <summary>What curves lack.</summary>
public static class AnimationCurveExtensions
{
    public static float StartTime(this AnimationCurve curve) => curve.Keys.Count == 0 ? 0 : curve.Keys[0].Time;

    public static float TotalTime(this AnimationCurve curve) => curve.LastTime;

    /// <summary>The least and the greatest of some values along the curve; zeros when it has no length.</summary>
    public static void GetValueRange(this AnimationCurve curve, out float lowest, out float highest, int stepCount = 10)
    {
        float start = curve.StartTime(), total = curve.TotalTime();
        (lowest, highest) = total == 0 ? (0, 0) : (float.MaxValue, float.MinValue);
        for (int i = 0; i <= stepCount && total != 0; i++)
        {
            float value = curve.Evaluate(Engine.Maths.Lerp(start, total, (float)i / stepCount));
            (lowest, highest) = (Math.Min(lowest, value), Math.Max(highest, value));
        }
    }

    /// <summary>The area under a piece of the curve, measured in straight steps; an end that does not lie on the curve after the start means the curve's end.</summary>
    public static float Area(this AnimationCurve curve, float timeStart = 0, float timeEnd = 0, float timeStep = 0.1f)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(timeStep);
        float end = timeStart < timeEnd && timeEnd < curve.TotalTime() ? timeEnd : curve.TotalTime(), area = 0;
        int steps = (int)MathF.Ceiling(Math.Max(end - timeStart, 0) / timeStep);
        for (int i = 0; i < steps; i++)
        {
            float from = timeStart + (i * timeStep), to = Math.Min(from + timeStep, end);
            area += (to - from) * (curve.Evaluate(from) + curve.Evaluate(to)) / 2;
        }
        return area;
    }
}
