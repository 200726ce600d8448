namespace Corvane.Race.Ai;

/// <summary>A span of seconds from which one is drawn.</summary>
public sealed class FloatRange
{
    public float Min = 3;
    public float Max = 3;

    public FloatRange()
    {
    }

    public FloatRange(float min, float max) => (Min, Max) = (min, max);

    /// <summary>A new draw; the upper end is never below the lower one.</summary>
    public float Draw()
    {
        Max = Math.Max(Min, Max);
        return Rng.Shared.Range(Min, Max);
    }
}
