namespace Corvane.Ui.Framework;

/// <summary>A curve that several things follow, as an asset.</summary>
public sealed class QXCurve : DataAsset
{
    private readonly AnimationCurve m_curve = new();

    public AnimationCurve Curve => m_curve;

    public float EndTime => m_curve.LastTime;

    public float SampleAtTime(float time) => m_curve.Evaluate(time);

    /// <summary>The value after a share of the whole time.</summary>
    public float SampleNormalised(float normalisedPercent) => m_curve.Evaluate(Maths.Clamp01(normalisedPercent) * EndTime);
}
