using Tarvo.Enums;

namespace Quillon;

/// <summary>A clock that runs along a curve.</summary>
public abstract class CurveRunnerBase
{
    private float m_currentTime;
    private float m_previousTime;

    /// <summary>The end was passed in the last step.</summary>
    public bool FinishedThisFrame { get; set; }

    public bool Finished => m_currentTime >= GetDuration();

    /// <summary>How far it has come: 1 at the end, and on.</summary>
    public float Progress => m_currentTime / GetDuration();

    protected abstract float ValueAtRest { get; }

    public float GetTime() => m_currentTime;

    public float GetPreviousTime() => m_previousTime;

    public abstract float GetDuration();

    public void Reset(float startTime) => (m_currentTime, m_previousTime, FinishedThisFrame) = (startTime, startTime, false);

    /// <summary>Goes on by the time of this frame, and does not look whether that passes the end.</summary>
    public void Update() => (m_previousTime, m_currentTime) = (m_currentTime, m_currentTime + Engine.Time.Delta);

    public void Update(float deltaTime)
    {
        (m_previousTime, m_currentTime) = (m_currentTime, m_currentTime + deltaTime);
        FinishedThisFrame = m_previousTime < GetDuration() && m_currentTime >= GetDuration();
    }

    /// <summary>Goes on backwards from the mirrored place.</summary>
    public void Invert() => (m_currentTime, m_previousTime) = (GetDuration() - m_currentTime, GetDuration() - m_previousTime);

    public float Evaluate() => ValueAt(m_currentTime);

    /// <summary>The mean of both ends of the last step; before the first one, the value of a curve that is over.</summary>
    public float EvaluateUsingPreviousTime() => m_currentTime == m_previousTime ? ValueAtRest : (ValueAt(m_currentTime) + ValueAt(m_previousTime)) / 2;

    protected abstract float ValueAt(float time);
}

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

/// <summary>Runs along an easing.</summary>
public sealed class EaseCurveRunner(float duration, float start, float end, Easing easeType) : CurveRunnerBase
{
    private readonly EaseCurve m_easeCurve = new(duration, start, end, easeType);

    protected override float ValueAtRest => m_easeCurve.EndValue;

    public override float GetDuration() => m_easeCurve.Duration;

    protected override float ValueAt(float time) => m_easeCurve.Evaluate(time);
}
