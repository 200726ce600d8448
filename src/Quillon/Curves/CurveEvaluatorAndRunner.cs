/*
 * Joins the area table of the base class to a clock, m_runner, and reports the area between the
 * clock's last two times. Table and clock must follow the same curve, so the Reset that takes both
 * a time and a curve passes the curve to both.
 */
namespace Quillon;

/// <summary>Runs along a curve and gives the area of each step; past the end a standard value counts.</summary>
public sealed class CurveEvaluatorAndRunner(AnimationCurve pattern, int splitsPerSecond = 256) : CurveEvaluator(pattern, splitsPerSecond)
{
    private readonly CurveRunner m_runner = new(pattern);

    /// <summary>Which share of the last step lay before the curve's end.</summary>
    private float m_timeRatio = 1;

    public bool FinishedThisFrame
    {
        get => m_runner.FinishedThisFrame;
        set => m_runner.FinishedThisFrame = value;
    }

    public bool Finished => m_runner.Finished;

    public float Progress => m_runner.Progress;

    public float GetTime() => m_runner.GetTime();

    public float GetPreviousTime() => m_runner.GetPreviousTime();

    public float GetDuration() => m_runner.GetDuration();

    public void Reset(float startTime) => m_runner.Reset(startTime);

    public void Reset(float startTime, AnimationCurve pattern)
    {
        Reset(pattern);
        m_runner.Reset(startTime, pattern);
        m_timeRatio = 1;
    }

    public void Update() => m_runner.Update();

    public void Update(float deltaTime)
    {
        m_runner.Update(deltaTime);
        // The runner must have moved first. FinishedThisFrame implies a step forward across the
        // end, so deltaTime is not 0 in the division.
        m_timeRatio = FinishedThisFrame ? (GetDuration() - GetPreviousTime()) / deltaTime : 1;
    }

    public void Invert() => m_runner.Invert();

    public float Evaluate(float standardValue)
    {
        float step = GetTime() - GetPreviousTime();
        // The table adds nothing past the end, so the rest of a finishing step counts at the
        // standard value: from 0.9 to 1.1 with the end at 1, the ratio is 0.5 and 0.1 *
        // standardValue is added.
        return step == 0 ? standardValue
            : GetAreaUnderCurveAtTime(GetTime()) - GetAreaUnderCurveAtTime(GetPreviousTime()) + (FinishedThisFrame ? step * (1 - m_timeRatio) * standardValue : 0);
    }

    public float EvaluatePerSecond(float standardValue) => GetTime() == GetPreviousTime() ? standardValue : Evaluate(standardValue) / (GetTime() - GetPreviousTime());
}
