/*
 * Samples a keyframed curve between its first and last key into the base class's table, which
 * stays as built until the next Reset.
 */
namespace Quillon;

/// <summary>The area under a keyframed curve.</summary>
public class CurveEvaluator : AreaUnderCurve
{
    public CurveEvaluator(AnimationCurve pattern, int splitsPerSecond = 256) : base(splitsPerSecond) => Reset(pattern);

    public AnimationCurve Pattern { get; private set; } = null!;

    public void Reset(AnimationCurve pattern)
    {
        Pattern = pattern;
        // The curve needs at least one key.
        Build(pattern.Evaluate, pattern.Keys[0].Time, pattern.LastTime - pattern.Keys[0].Time);
    }
}
