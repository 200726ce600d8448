/*
 * Lets the base class's clock read an EaseCurve that is fixed at construction.
 */
using Tarvo.Enums;

namespace Quillon;

/// <summary>Runs along an easing.</summary>
public sealed class EaseCurveRunner(float duration, float start, float end, Easing easeType) : CurveRunnerBase
{
    private readonly EaseCurve m_easeCurve = new(duration, start, end, easeType);

    /// <summary>
    /// Stands in while both clock times are equal, as after Reset.
    /// </summary>
    protected override float ValueAtRest => m_easeCurve.EndValue;

    public override float GetDuration() => m_easeCurve.Duration;

    protected override float ValueAt(float time) => m_easeCurve.Evaluate(time);
}
