using System.Globalization;

namespace Quillon;

/// <summary>A value over time: fixed, along a curve, or a random one between two constants or two curves.</summary>
public sealed class ValueMapping
{
    private const int Samples = 10;

    private AnimationCurve m_low;
    private AnimationCurve m_high;

    /// <summary>A random value between two curves; the same curve twice gives its own values.</summary>
    public ValueMapping(AnimationCurve low, AnimationCurve high) => (m_low, m_high) = (low, high);

    public float StartTime => m_low.Keys.Count == 0 ? 0 : m_low.Keys[0].Time;

    public float TotalTime => m_high.LastTime;

    public static ValueMapping Create(float constValue) => Create(constValue, constValue);

    public static ValueMapping Create(float low, float high) => new(AnimationCurve.Constant(low), AnimationCurve.Constant(high));

    public void SetFromCurve(AnimationCurve curve) => m_low = m_high = curve;

    public float Evaluate(float time)
    {
        (float low, float high) = GetRange(time);
        return low == high ? low : Rng.Shared.Range(low, high);
    }

    public (float Low, float High) GetRange(float time) => (m_low.Evaluate(time), m_high.Evaluate(time));

    public override string ToString() => ToString(CultureInfo.CurrentCulture);

    public string ToString(IFormatProvider culture)
    {
        float start = StartTime, length = TotalTime - start;
        float[] values = [.. Enumerable.Range(0, Samples + 1).Select(i => start + (length * i / Samples)).SelectMany(time => new[] { m_low.Evaluate(time), m_high.Evaluate(time) })];
        (float lowest, float highest) = (values.Min(), values.Max());
        return lowest == highest ? string.Format(culture, "({0})", lowest) : string.Format(culture, "({0} - {1})", lowest, highest);
    }
}
