using System.Globalization;
using Quillon.Curves;

namespace Quillon;

/// <summary>A value over time: fixed, along a curve, or a random one between two constants or two curves.</summary>
public sealed class ValueMapping
{
    private MinMaxCurve m_minMaxCurve = new();

    /// <summary>The constant or the lesser one, or the time at which the curve or the lesser one begins.</summary>
    public float StartTime => m_minMaxCurve.Mode switch
    {
        MinMaxCurveMode.Constant => m_minMaxCurve.ConstantMax,
        MinMaxCurveMode.Curve => m_minMaxCurve.CurveMax.StartTime(),
        MinMaxCurveMode.TwoCurves => m_minMaxCurve.CurveMin.StartTime(),
        MinMaxCurveMode.TwoConstants => m_minMaxCurve.ConstantMin,
        _ => throw UnknownMode(),
    };

    /// <summary>The constant or the greater one, or the time at which the curve or the greater one ends.</summary>
    public float TotalTime => m_minMaxCurve.Mode switch
    {
        MinMaxCurveMode.Constant or MinMaxCurveMode.TwoConstants => m_minMaxCurve.ConstantMax,
        MinMaxCurveMode.Curve or MinMaxCurveMode.TwoCurves => m_minMaxCurve.CurveMax.TotalTime(),
        _ => throw UnknownMode(),
    };

    public static ValueMapping Create(float constValue) => new() { m_minMaxCurve = new MinMaxCurve { ConstantMax = constValue } };

    public void SetFromCurve(AnimationCurve curve) => m_minMaxCurve = m_minMaxCurve with { Mode = MinMaxCurveMode.Curve, CurveMax = curve };

    /// <summary>The value at a time; the curve's multiplier does not count.</summary>
    public float Evaluate(float time) => m_minMaxCurve.Mode switch
    {
        MinMaxCurveMode.Constant => m_minMaxCurve.ConstantMax,
        MinMaxCurveMode.Curve => m_minMaxCurve.CurveMax.Evaluate(time),
        MinMaxCurveMode.TwoCurves => Draw(m_minMaxCurve.CurveMin.Evaluate(time), m_minMaxCurve.CurveMax.Evaluate(time)),
        MinMaxCurveMode.TwoConstants => Draw(m_minMaxCurve.ConstantMin, m_minMaxCurve.ConstantMax),
        _ => throw UnknownMode(),
    };

    /// <summary>Between which values the one at a time lies, the curve's multiplier included.</summary>
    public void GetRange(float value, out float min, out float max) => (min, max) = (m_minMaxCurve.Evaluate(value, 0), m_minMaxCurve.Evaluate(value, 1));

    public override string ToString() => ToString(CultureInfo.CurrentCulture);

    /// <summary>The constants, or the least and the greatest value of the curves.</summary>
    public string ToString(CultureInfo culture) => m_minMaxCurve.Mode switch
    {
        MinMaxCurveMode.Constant => $"({m_minMaxCurve.ConstantMax.ToString(culture)})",
        MinMaxCurveMode.Curve => $"({LowestHighestValue(m_minMaxCurve.CurveMax, culture)})",
        MinMaxCurveMode.TwoCurves => $"({LowestHighestValue(m_minMaxCurve.CurveMin, m_minMaxCurve.CurveMax, culture)})",
        MinMaxCurveMode.TwoConstants => $"({m_minMaxCurve.ConstantMin} - {m_minMaxCurve.ConstantMax})",
        _ => throw UnknownMode(),
    };

    public static string LowestHighestValue(AnimationCurve curve, CultureInfo culture) => LowestHighestValue(curve, curve, culture);

    public static string LowestHighestValue(AnimationCurve curveA, AnimationCurve curveB, CultureInfo culture)
    {
        curveA.GetValueRange(out float lowestA, out float highestA);
        curveB.GetValueRange(out float lowestB, out float highestB);
        return string.Format(culture, "{0} - {1}", Math.Min(lowestA, lowestB), Math.Max(highestA, highestB));
    }

    private static float Draw(float min, float max) => ProcessManager.GetSystemOrCreate<RandomManager>().GetRange(min, max);

    private ArgumentOutOfRangeException UnknownMode() => new(nameof(MinMaxCurve.Mode), m_minMaxCurve.Mode, null);
}
