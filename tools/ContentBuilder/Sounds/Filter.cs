namespace ContentBuilder.Sounds;

/// <summary>A two-pole filter that may be retuned while it runs.</summary>
internal struct Filter
{
    private float m_a, m_b;

    public void Low(Span<float> block, double hertz, double q) => Run(block, hertz, q, 0, 0, 1);
    public void High(Span<float> block, double hertz, double q) => Run(block, hertz, q, 1, (float)(-1 / q), -1);
    public void Band(Span<float> block, double hertz, double q) => Run(block, hertz, q, 0, (float)(1 / q), 0);

    /// <summary>Lets everything through, and what lies around a pitch so many times as loud.</summary>
    public void Lift(Span<float> block, double hertz, double q, double times) => Run(block, hertz, q, 1, (float)((times - 1) / q), 0);

    private void Run(Span<float> block, double hertz, double q, float input, float band, float low)
    {
        float g = (float)Math.Tan(Math.PI * Math.Clamp(hertz, 10, Samples.Rate * 0.45) / Samples.Rate), a1 = 1 / (1 + g * (g + 1 / (float)q)), a2 = g * a1;
        foreach (ref float x in block)
        {
            float v3 = x - m_b, v1 = a1 * m_a + a2 * v3, v2 = m_b + a2 * m_a + g * a2 * v3;
            (m_a, m_b) = (2 * v1 - m_a, 2 * v2 - m_b);
            x = input * x + band * v1 + low * v2;
        }
    }
}
