namespace Quillon;

/// <summary>The exact area under an envelope as it was when this was made.</summary>
public sealed class ADSRCurveEvaluator(ADSRCurve curve)
{
    private readonly float m_baseLevel = curve.BaseLevel;

    /// <summary>How long each line lasts, and the level at its end.</summary>
    private readonly (float Duration, float Level)[] m_lines =
    [
        (Math.Max(0, curve.AttackTime), curve.AttackLevel),
        (Math.Max(0, curve.DecayTime), curve.SustainLevel),
        (Math.Max(0, curve.SustainTime), curve.SustainLevel),
        (Math.Max(0, curve.ReleaseTime), curve.BaseLevel),
    ];

    public float GetXAxisLength() => m_lines.Sum(line => line.Duration);

    /// <summary>The area under the envelope up to a time, as far as it is above 0. Levels may be weighted about a pivot.</summary>
    public float GetAreaUnderCurveAtTime(float time, float weight = 1, float weightPivot = 1)
    {
        float area = 0, from = Weighted(m_baseLevel);
        foreach ((float duration, float level) in m_lines)
        {
            float to = Weighted(level), elapsed = Math.Clamp(time, 0, duration);
            if (elapsed > 0)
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
