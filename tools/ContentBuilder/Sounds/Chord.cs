namespace ContentBuilder.Sounds;

/// <summary>A chord by its usual name: Am7, F#dim, G/B.</summary>
public sealed class Chord
{
    private const string Kinds = """
        : 0 4 7; m: 0 3 7; 7: 0 4 7 10; m7: 0 3 7 10; maj7: 0 4 7 11; 6: 0 4 7 9; m6: 0 3 7 9; 9: 0 4 10 14; m9: 0 3 10 14; add9: 0 4 7 14;
        sus4: 0 5 7; sus2: 0 2 7; 7sus4: 0 5 7 10; dim: 0 3 6; dim7: 0 3 6 9; m7b5: 0 3 6 10; aug: 0 4 8; 5: 0 7 12
        """;

    private readonly int m_root, m_bass;
    private readonly int[] m_tones;

    private Chord(string root, string bass, int[] tones) => (m_root, m_bass, m_tones) = (Notation.Key(root + "4") % 12, Notation.Key(bass + "4") % 12, tones);

    public static Chord Named(string name)
    {
        string[] halves = name.Split('/');
        int letters = halves[0].Length > 1 && halves[0][1] is '#' or 'b' ? 2 : 1;
        string root = halves[0][..letters];
        string tones = Notation.Entry(Kinds, halves[0][letters..]) ?? throw new FormatException($"{name} is no chord");
        return new(root, halves.Length > 1 ? halves[1] : root, [.. tones.Split(' ').Select(int.Parse)]);
    }

    public bool Has(int key) => m_tones.Any(t => (m_root + t - key) % 12 == 0) || (m_bass - key) % 12 == 0;
    /// <summary>The second voice to a melody note: the next chord tone at least a minor third below.</summary>
    public int Under(int key) => Enumerable.Range(3, 12).Select(d => key - d).First(Has);

    /// <summary>The close position near a key that moves least from the voicing before.</summary>
    public int[] Voice(int around, int[] before)
    {
        int[] tones = [.. m_tones.Select(t => (m_root + t) % 12).Distinct().Order()];
        return Enumerable.Range(around - 12, 17).Where(low => tones.Contains(low % 12))
            .Select(low => tones.Select(t => low + (t - low % 12 + 12) % 12).Order().ToArray())
            .MinBy(keys => Math.Abs(keys.Average() - around) * (before.Length == 0 ? 1 : 0.35) + before.Zip(keys, (a, b) => Math.Abs(a - b) / (double)keys.Length).Sum())!;
    }

    /// <summary>A step above the bass, in the octave nearest to a key: 3, 5 and 7 are the chord's own, 2, 4 and 6 those of a major scale.</summary>
    public int Step(int step, int around)
    {
        int Tone(int otherwise, params int[] tones) => tones.FirstOrDefault(m_tones.Contains, otherwise);
        int tone = ((step - 1) % 7) switch { 0 => m_bass - m_root, 1 => 2, 2 => Tone(4, 3, 5, 2), 3 => 5, 4 => Tone(7, 6, 8), 5 => 9, _ => Tone(7, 11, 9, 10) };
        return around + (m_bass - around % 12 + 18) % 12 - 6 + (m_root + tone - m_bass + 12) % 12 + 12 * ((step - 1) / 7);
    }
}
