namespace Quillon;

/// <summary>An envelope of straight lines: up, down, on, and away to where it began.</summary>
public sealed class ADSRCurve(float baseLevel = 0, float attackTime = 0.1f, float attackLevel = 1, float decayTime = 0.1f, float sustainTime = 0.7f, float sustainLevel = 0.5f, float releaseTime = 0.1f)
{
    /// <summary>The corners of the envelope: seconds since the last one, and the level there.</summary>
    public IReadOnlyList<(float Duration, float Level)> Corners { get; } =
        [(0, baseLevel), (Math.Max(0, attackTime), attackLevel), (Math.Max(0, decayTime), sustainLevel), (Math.Max(0, sustainTime), sustainLevel), (Math.Max(0, releaseTime), baseLevel)];

    public float TotalTime => Corners.Sum(corner => corner.Duration);

    /// <summary>The area under the envelope up to a time, as far as it is above 0. Levels may be weighted about a pivot.</summary>
    public float GetAreaUnderCurveAtTime(float time, float weight = 1, float weightPivot = 1)
    {
        float area = 0, from = Weighted(Corners[0].Level);
        for (int i = 1; i < Corners.Count && time > 0; i++)
        {
            float duration = Corners[i].Duration, to = Weighted(Corners[i].Level), elapsed = Math.Min(time, duration);
            if (duration > 0)
            {
                area += AreaAboveZero(from, from + ((to - from) * elapsed / duration), elapsed);
            }
            (from, time) = (to, time - duration);
        }
        return area;

        float Weighted(float level) => ((level - weightPivot) * weight) + weightPivot;
    }

    private static float AreaAboveZero(float from, float to, float duration)
    {
        if (from >= 0 && to >= 0)
        {
            return (from + to) / 2 * duration;
        }
        float top = Math.Max(from, to);
        return top <= 0 ? 0 : top / 2 * duration * top / Math.Abs(from - to);
    }
}
