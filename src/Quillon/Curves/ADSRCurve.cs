namespace Quillon;

/// <summary>An envelope of straight lines: up, down, on, and away to where it began. Times are in seconds.</summary>
public sealed class ADSRCurve(float baseLevel, float attackTime, float attackLevel, float decayTime, float sustainTime, float sustainLevel, float releaseTime)
{
    public ADSRCurve() : this(0, 0.1f, 1, 0.1f, 0.7f, 0.5f, 0.1f)
    {
    }

    public float BaseLevel { get; set; } = baseLevel;

    public float AttackTime { get; set; } = Math.Max(0, attackTime);

    public float AttackLevel { get; set; } = attackLevel;

    public float DecayTime { get; set; } = Math.Max(0, decayTime);

    public float SustainTime { get; set; } = Math.Max(0, sustainTime);

    public float SustainLevel { get; set; } = sustainLevel;

    public float ReleaseTime { get; set; } = Math.Max(0, releaseTime);
}
