using Tarvo.Enums;

namespace Quillon;

/// <summary>A clock that runs along a curve.</summary>
public abstract class CurveRunnerBase
{
    public float GetTime { get; private set; }

    public float GetPreviousTime { get; private set; }

    public abstract float GetDuration { get; }

    public bool Finished => GetTime >= GetDuration;

    /// <summary>How far it has come: 1 at the end, and on.</summary>
    public float Progress => GetTime / GetDuration;

    /// <summary>The end was passed in the last step.</summary>
    public bool FinishedThisFrame { get; set; }

    public void Reset(float startTime = 0) => (GetTime, GetPreviousTime, FinishedThisFrame) = (startTime, startTime, false);

    public void Update() => Update(Engine.Time.Delta);

    public virtual void Update(float deltaTime)
    {
        (GetPreviousTime, GetTime) = (GetTime, GetTime + deltaTime);
        FinishedThisFrame = GetPreviousTime < GetDuration && GetTime >= GetDuration;
    }

    /// <summary>Goes on backwards from the mirrored place.</summary>
    public void Invert() => (GetTime, GetPreviousTime) = (GetDuration - GetTime, GetDuration - GetPreviousTime);

    public float Evaluate() => At(GetTime);

    /// <summary>The mean of the last step; before the first one, the value of a curve that is over.</summary>
    public float EvaluateUsingPreviousTime() => GetTime == GetPreviousTime ? AtRest : (At(GetTime) + At(GetPreviousTime)) / 2;

    protected abstract float AtRest { get; }

    protected abstract float At(float time);
}

/// <summary>Runs along a keyframed curve.</summary>
public sealed class CurveRunner(AnimationCurve pattern) : CurveRunnerBase
{
    public AnimationCurve Pattern { get; private set; } = pattern;

    public override float GetDuration => Pattern.LastTime;

    protected override float AtRest => 1;

    public void Reset(float startTime, AnimationCurve pattern)
    {
        Pattern = pattern;
        Reset(startTime);
    }

    protected override float At(float time) => Pattern.Evaluate(time);
}

/// <summary>Runs along an easing.</summary>
public sealed class EaseCurveRunner(float duration, float start, float end, Easing easeType) : CurveRunnerBase
{
    private readonly EaseCurve m_easeCurve = new(duration, start, end, easeType);

    public override float GetDuration => m_easeCurve.Duration;

    protected override float AtRest => m_easeCurve.EndValue;

    protected override float At(float time) => m_easeCurve.Evaluate(time);
}
