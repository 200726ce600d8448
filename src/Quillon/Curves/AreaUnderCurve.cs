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
