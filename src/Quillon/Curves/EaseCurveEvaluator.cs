/*
 * Samples an EaseCurve from time 0 to its duration into the base class's area table, once, while
 * it is constructed.
 */
using Tarvo.Enums;

namespace Quillon;

/// <summary>The area under an easing.</summary>
public sealed class EaseCurveEvaluator : AreaUnderCurve
{
    public EaseCurveEvaluator(float duration, float start, float end, Easing easeType, int splitsPerSecond = 256) : base(splitsPerSecond)
    {
        Pattern = new EaseCurve(duration, start, end, easeType);
        Build(Pattern.Evaluate, 0, duration);
    }

    public EaseCurve Pattern { get; }
}
