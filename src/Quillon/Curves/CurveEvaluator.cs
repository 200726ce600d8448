using Tarvo.Enums;

namespace Quillon;

/// <summary>The area under a curve, from a table: the way made under a curve of speeds costs two look-ups.</summary>
public abstract class AreaUnderCurve(int splitsPerSecond)
{
    private float[] m_areaUnderCurve = [];
    private float[] m_evaluatedValues = [];
    private float m_start;
    private float m_xAxisLength;
    private float m_intervalSize;

    /// <summary>How long the curve lasts.</summary>
    public float GetXAxisLength() => m_xAxisLength;

    /// <summary>The area from the curve's start to a time. Values may be weighted about a pivot.</summary>
    public float GetAreaUnderCurveAtTime(float time, float weight = 1, float weightPivot = 1)
    {
        float place = Engine.Maths.Clamp01((time - m_start) / m_xAxisLength) * (m_areaUnderCurve.Length - 1);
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

    protected void Build(Func<float, float> curve, float start, float length)
    {
        int count = Math.Max(1, (int)(length * splitsPerSecond));
        (m_start, m_xAxisLength, m_intervalSize) = (start, length, length / count);
        (m_areaUnderCurve, m_evaluatedValues) = (new float[count + 1], new float[count + 1]);
        m_evaluatedValues[0] = curve(start);
        for (int k = 1; k <= count; k++)
        {
            m_evaluatedValues[k] = curve(start + (k * m_intervalSize));
            m_areaUnderCurve[k] = m_areaUnderCurve[k - 1] + (m_intervalSize * (m_evaluatedValues[k - 1] + m_evaluatedValues[k]) / 2);
        }
    }
}

/// <summary>The area under a keyframed curve.</summary>
public class CurveEvaluator : AreaUnderCurve
{
    public CurveEvaluator(AnimationCurve pattern, int splitsPerSecond = 256) : base(splitsPerSecond) => Reset(pattern);

    public AnimationCurve Pattern { get; private set; } = null!;

    public void Reset(AnimationCurve pattern)
    {
        Pattern = pattern;
        Build(pattern.Evaluate, pattern.Keys[0].Time, pattern.LastTime - pattern.Keys[0].Time);
    }
}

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

/// <summary>Runs along a curve and gives the area of each step; past the end a standard value counts.</summary>
public sealed class CurveEvaluatorAndRunner(AnimationCurve pattern, int splitsPerSecond = 256) : CurveEvaluator(pattern, splitsPerSecond)
{
    private readonly CurveRunner m_runner = new(pattern);

    /// <summary>Which share of the last step lay before the curve's end.</summary>
    private float m_timeRatio = 1;

    public bool FinishedThisFrame
    {
        get => m_runner.FinishedThisFrame;
        set => m_runner.FinishedThisFrame = value;
    }

    public bool Finished => m_runner.Finished;

    public float Progress => m_runner.Progress;

    public float GetTime() => m_runner.GetTime();

    public float GetPreviousTime() => m_runner.GetPreviousTime();

    public float GetDuration() => m_runner.GetDuration();

    public void Reset(float startTime) => m_runner.Reset(startTime);

    public void Reset(float startTime, AnimationCurve pattern)
    {
        Reset(pattern);
        m_runner.Reset(startTime, pattern);
        m_timeRatio = 1;
    }

    public void Update() => m_runner.Update();

    public void Update(float deltaTime)
    {
        m_runner.Update(deltaTime);
        m_timeRatio = FinishedThisFrame ? (GetDuration() - GetPreviousTime()) / deltaTime : 1;
    }

    public void Invert() => m_runner.Invert();

    public float Evaluate(float standardValue)
    {
        float step = GetTime() - GetPreviousTime();
        return step == 0 ? standardValue
            : GetAreaUnderCurveAtTime(GetTime()) - GetAreaUnderCurveAtTime(GetPreviousTime()) + (FinishedThisFrame ? step * (1 - m_timeRatio) * standardValue : 0);
    }

    public float EvaluatePerSecond(float standardValue) => GetTime() == GetPreviousTime() ? standardValue : Evaluate(standardValue) / (GetTime() - GetPreviousTime());
}
