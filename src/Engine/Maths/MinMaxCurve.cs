namespace Engine;

/// <summary>A number that is fixed, drawn from a range, or follows a curve over a lifetime.</summary>
public readonly struct MinMaxCurve
{
    private readonly float m_min;
    private readonly float m_max;
    private readonly AnimationCurve? m_curve;

    public MinMaxCurve(float value) => (m_min, m_max) = (value, value);

    public MinMaxCurve(float min, float max) => (m_min, m_max) = (min, max);

    public MinMaxCurve(float factor, AnimationCurve curve) => (m_min, m_max, m_curve) = (factor, factor, curve);

    public static implicit operator MinMaxCurve(float value) => new(value);

    /// <param name="time">From 0 to 1 of the lifetime.</param>
    /// <param name="draw">A number from 0 to 1 that chooses within the range.</param>
    public float Evaluate(float time, float draw = 0.5f) =>
        m_curve is null ? Maths.LerpUnclamped(m_min, m_max, draw) : m_curve.Evaluate(time) * m_max;
}
