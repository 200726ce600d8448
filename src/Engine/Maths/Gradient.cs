namespace Engine;

/// <summary>A colour at a place of a gradient.</summary>
public record struct GradientKey(float Time, Colour Colour);

/// <summary>Colours that run into each other from 0 to 1.</summary>
public sealed class Gradient(params GradientKey[] keys)
{
    private readonly GradientKey[] m_keys = [.. keys.OrderBy(key => key.Time)];

    public IReadOnlyList<GradientKey> Keys => m_keys;

    public Colour Evaluate(float time)
    {
        if (m_keys.Length == 0)
        {
            return Colour.White;
        }
        for (int i = 0; i < m_keys.Length; i++)
        {
            if (time <= m_keys[i].Time)
            {
                return i == 0 ? m_keys[0].Colour
                    : Colour.Lerp(m_keys[i - 1].Colour, m_keys[i].Colour, Maths.InverseLerp(m_keys[i - 1].Time, m_keys[i].Time, time));
            }
        }
        return m_keys[^1].Colour;
    }
}
