/*
 * Shapes blocks of sound into a syllable with three band filters, whose pitches glide from the
 * consonant to the first vowel and on to the last. Shape must get the blocks in order, since the
 * filters carry their state from one to the next.
 */
namespace ContentBuilder.Sounds;

/// <summary>A syllable as a moving mouth: three resonances, and how much voice and breath passes.</summary>
internal sealed class Mouth
{
    private const string Vowels = "aeiou", Consonants = "wylrmnbdgptkh";
    private static readonly double[][] s_vowels = [[800, 1250, 2600], [520, 1800, 2500], [310, 2200, 2950], [490, 880, 2450], [330, 720, 2300]];

    // where the resonances come from (0: from the vowel), how long that takes, voice and additional breath at the start; first without a consonant
    private static readonly double[][] s_consonants =
    [
        [0, 0, 0, 0.02, 0.5, 0], [290, 610, 2150, 0.08, 0.4, 0], [270, 2200, 3000, 0.08, 0.5, 0], [360, 1300, 2700, 0.06, 0.4, 0], [310, 1060, 1500, 0.08, 0.4, 0],
        [250, 1000, 2100, 0.08, 0.25, 0], [250, 1600, 2500, 0.07, 0.25, 0], [200, 800, 2200, 0.03, 0, 1], [220, 1700, 2700, 0.03, 0, 2], [220, 1900, 2300, 0.04, 0, 2],
        [220, 800, 2200, 0.05, 0, 4], [250, 1800, 2800, 0.05, 0, 5], [250, 1700, 2200, 0.06, 0, 5], [0, 0, 0, 0.09, 0, 3]
    ];

    private readonly double[] m_from, m_first, m_last;
    private readonly double m_length, m_head;
    private readonly Filter[] m_filters = new Filter[3];

    /// <summary>
    /// The letters are at most one consonant, then a vowel, and they end on a vowel: "wai" moves
    /// from w to a to i. Another letter in these places gives the index -1 and throws.
    /// </summary>
    public Mouth(string letters, double length, double head)
    {
        // 0 means that there is no consonant and picks the first row, so the rows must keep the
        // order of Consonants.
        int first = Consonants.IndexOf(letters[0]) + 1;
        m_from = s_consonants[first];
        (m_first, m_last, m_length, m_head) = (s_vowels[Vowels.IndexOf(letters[Math.Min(first, 1)])], s_vowels[Vowels.IndexOf(letters[^1])], length, head);
    }

    public void Shape(Span<float> block, double time, bool breath)
    {
        // The turn to the last vowel begins at 35% of the length and is over at about 80%.
        double opening = Math.Min(1, time / m_from[3]), turn = Math.Clamp((time / m_length - 0.35) * 2.2, 0, 1);
        double gain = (breath ? 1 + m_from[5] * (1 - opening) : m_from[4] + (1 - m_from[4]) * opening) * Math.Cos(Math.Min(1, time / m_length) * 1.1);
        Span<float> sum = stackalloc float[block.Length], part = stackalloc float[block.Length];
        for (int i = 0; i < 3; i++)
        {
            double vowel = m_first[i] + (m_last[i] - m_first[i]) * turn, from = m_from[i] == 0 ? vowel : m_from[i];
            block.CopyTo(part);
            // A larger head lowers the resonances: 1.1 moves 800 to 727 Hz.
            m_filters[i].Band(part, (from + (vowel - from) * opening) / m_head, 5 + i);
            for (int n = 0; n < sum.Length; n++)
            {
                sum[n] += part[n] * (1 - 0.27f * i);
            }
        }
        for (int n = 0; n < block.Length; n++)
        {
            block[n] = (float)gain * (sum[n] + 0.1f * block[n]);
        }
    }
}
