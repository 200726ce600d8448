/*
 * Keeps one period of a wave as tables, one for each half octave of pitch, with fewer harmonics
 * the higher the note. Named shares one Wave per name among all notes and threads, and Table
 * builds its tables when first asked.
 */
using System.Collections.Concurrent;

namespace ContentBuilder.Sounds;

/// <summary>A wave made of harmonics, without those that would fold back.</summary>
internal sealed class Wave(double[] harmonics)
{
    public const int Size = 2048;

    private static readonly ConcurrentDictionary<string, Wave> s_waves = new();
    private static readonly double[] s_sine = [.. Enumerable.Range(0, Size).Select(i => Math.Sin(Math.Tau * i / Size))];
    private readonly float[]?[] m_tables = new float[24][];
    /// <summary>
    /// Gives the full wave an RMS of 0.35. All tables use this scale, so the fundamental is equally
    /// strong in each.
    /// </summary>
    private readonly double m_scale = 0.35 / Math.Sqrt(harmonics.Sum(h => h * h) / 2);

    /// <summary>"saw", "square", "triangle", or the levels of the harmonics: "1 0.5 0.2".</summary>
    public static Wave Named(string name) => s_waves.GetOrAdd(name, _ => new Wave(name switch
    {
        "saw" => [.. Enumerable.Range(1, 400).Select(n => 1.0 / n)],
        "square" => [.. Enumerable.Range(1, 400).Select(n => n % 2 / (double)n)],
        "triangle" => [.. Enumerable.Range(1, 60).Select(n => n % 2 * (n % 4 == 1 ? 1.0 : -1) / (n * n))],
        _ => [.. name.Split(' ').Select(Notation.Number)]
    }));

    public float[] Table(double hertz)
    {
        // At 440 Hz: 17000 / 440 = 38.6, step 10, so 32 harmonics, the highest at 14080 Hz.
        int step = Math.Clamp((int)(2 * Math.Log2(Math.Max(1, 17000 / hertz))), 0, m_tables.Length - 1), count = Math.Min(harmonics.Length, (int)Math.Pow(2, step / 2.0));
        float At(int i) => (float)(m_scale * Enumerable.Range(1, count).Sum(n => harmonics[n - 1] * s_sine[i * n % Size]));
        // The extra entry repeats the first, for interpolation. Threads that meet here may both
        // build the table, with equal numbers.
        return m_tables[step] ??= [.. Enumerable.Range(0, Size + 1).Select(At)];
    }
}
