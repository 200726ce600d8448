namespace Quillon;

/// <summary>Runs along a keyframed curve.</summary>
public sealed class CurveRunner(AnimationCurve pattern) : CurveRunnerBase
{
    /// <summary>Runs along a copy of the curve that ends at another value.</summary>
    public CurveRunner(AnimationCurve pattern, float clampEndFrameValue)
        : this(Clamp(pattern, null, clampEndFrameValue))
    {
    }

    /// <summary>Runs along a copy of the curve that begins and ends at other values.</summary>
    public CurveRunner(AnimationCurve pattern, float clampStartFrameValue, float clampEndFrameValue)
        : this(Clamp(pattern, clampStartFrameValue, clampEndFrameValue))
    {
    }

    public AnimationCurve Pattern { get; private set; } = pattern;

    protected override float ValueAtRest => 1;

    public override float GetDuration() => Pattern.LastTime;

    public void Reset(float startTime, AnimationCurve pattern)
    {
        Pattern = pattern;
        Reset(startTime);
    }

    protected override float ValueAt(float time) => Pattern.Evaluate(time);

    private static AnimationCurve Clamp(AnimationCurve pattern, float? start, float end)
    {
        Keyframe[] keys = [.. pattern.Keys];
        keys[^1].Value = end;
        keys[0].Value = start ?? keys[0].Value;
        return new AnimationCurve(keys);
    }
}
