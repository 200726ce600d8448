namespace Engine;

/// <summary>Colours that run into each other from 0 to 1.</summary>
public sealed class Gradient(params GradientKey[] keys)
{
    private readonly GradientKey[] m_keys = [.. keys.OrderBy(key => key.Time)];

    public IReadOnlyList<GradientKey> Keys => m_keys;

    /// <summary>Reads keys as content files write them: "0,#FFFFFF 1,#FFFFFF00".</summary>
    public static Gradient Parse(string text) => new([.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(ParseKey)]);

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

    private static GradientKey ParseKey(string text) => text.Split(',') is [string time, string colour]
        ? new GradientKey(float.Parse(time, System.Globalization.CultureInfo.InvariantCulture), Colour.Parse(colour))
        : throw new FormatException($"'{text}' is not a key such as 0.5,#FF7D1F");
}
