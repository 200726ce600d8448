using Tarvo.Enums;

namespace Quillon;

/// <summary>The area under a curve, from a table: the way made under a curve of speeds costs two look-ups.</summary>
public class CurveEvaluator
{
    private readonly int m_splitsPerSecond;
    private float[] m_areaUnderCurve = [];
    private float[] m_evaluatedValues = [];
    private float m_start;
    private float m_intervalSize;

    public CurveEvaluator(AnimationCurve pattern, int splitsPerSecond = 256)
    {
        m_splitsPerSecond = splitsPerSecond;
        Reset(pattern);
    }

    public CurveEvaluator(EaseCurve pattern, int splitsPerSecond = 256)
    {
        m_splitsPerSecond = splitsPerSecond;
        Build(pattern.Evaluate, 0, pattern.Duration);
    }

    public float GetXAxisLength { get; private set; }

    public void Reset(AnimationCurve pattern) => Build(pattern.Evaluate, pattern.Keys[0].Time, pattern.LastTime - pattern.Keys[0].Time);

    /// <summary>The area from the curve's start to a time. Values may be weighted about a pivot.</summary>
    public float GetAreaUnderCurveAtTime(float time, float weight = 1, float weightPivot = 1)
    {
        float place = Engine.Maths.Clamp01((time - m_start) / GetXAxisLength) * (m_areaUnderCurve.Length - 1);
        int i = (int)place;
        float area = m_areaUnderCurve[i];
        if (i < m_areaUnderCurve.Length - 1)
        {
            float s = (place - i) * m_intervalSize;
            area += Math.Max((s * m_evaluatedValues[i]) + (s * s * (m_evaluatedValues[i + 1] - m_evaluatedValues[i]) / (2 * m_intervalSize)), 0);
        }
        float pivot = place * m_intervalSize * weightPivot;
        return pivot + ((area - pivot) * weight);
    }

    private void Build(Func<float, float> curve, float start, float length)
    {
        int count = Math.Max(1, (int)(length * m_splitsPerSecond));
        (m_start, GetXAxisLength, m_intervalSize) = (start, length, length / count);
        (m_areaUnderCurve, m_evaluatedValues) = (new float[count + 1], new float[count + 1]);
        m_evaluatedValues[0] = curve(start);
        for (int k = 1; k <= count; k++)
        {
            m_evaluatedValues[k] = curve(start + (k * m_intervalSize));
            m_areaUnderCurve[k] = m_areaUnderCurve[k - 1] + (m_intervalSize * (m_evaluatedValues[k - 1] + m_evaluatedValues[k]) / 2);
        }
    }
}

/// <summary>Runs along a curve and gives the area of each step; past the end a standard value counts.</summary>
public sealed class CurveEvaluatorAndRunner(AnimationCurve pattern, int splitsPerSecond = 256) : CurveRunnerBase
{
    private readonly CurveEvaluator m_evaluator = new(pattern, splitsPerSecond);

    public override float GetDuration => pattern.LastTime;

    protected override float AtRest => 1;

    public float Evaluate(float standardValue)
    {
        float past = Math.Max(GetTime - Math.Max(GetPreviousTime, GetDuration), 0);
        return GetTime == GetPreviousTime ? standardValue
            : m_evaluator.GetAreaUnderCurveAtTime(GetTime) - m_evaluator.GetAreaUnderCurveAtTime(GetPreviousTime) + (FinishedThisFrame ? past * standardValue : 0);
    }

    public float EvaluatePerSecond(float standardValue) => GetTime == GetPreviousTime ? standardValue : Evaluate(standardValue) / (GetTime - GetPreviousTime);

    protected override float At(float time) => pattern.Evaluate(time);
}
