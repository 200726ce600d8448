/*
 * Turns a recipe element into sound and adds it to a shared buffer. Play lays out the repeats and
 * voices of a note and hands them to Sing, which works in blocks: the source fills a block,
 * filters, mouth and drive reshape it in that order, and the amplitude is applied while mixing.
 * Frequency and Amplitude supply pitch and loudness block by block. End and Play both rest on
 * Once, so the announced end agrees with the rendered length.
 */
using System.Xml.Linq;

namespace ContentBuilder.Sounds;

/// <summary>One source with envelope, filters and movement: the building block of sounds and instruments.</summary>
internal sealed class Layer(XElement recipe)
{
    /// <summary>
    /// Pitch and filters are retuned once in so many samples, a third of a millisecond; a larger
    /// value makes their movement coarser.
    /// </summary>
    public const int Block = 16;

    private readonly XElement m_recipe = recipe;
    private readonly Curve m_bend = new(recipe.Text("bend", "0")), m_swell = new(recipe.Text("swell", "1"));
    private readonly Curve m_low = new(recipe.Text("low", "0"), true), m_high = new(recipe.Text("high", "0"), true), m_band = new(recipe.Text("band", "0"), true);
    private readonly double m_at = recipe.Number("at"), m_attack = recipe.Number("attack", Source.Strikes(recipe) ? 0 : 0.002);
    private readonly double m_decay = recipe.Number("decay"), m_sustain = recipe.Number("sustain"), m_release = recipe.Number("release", 0.03);
    private readonly double m_gain = Levels.Factor(recipe.Number("level")), m_pan = recipe.Number("pan"), m_q = recipe.Number("q", 0.7), m_drive = recipe.Number("drive");
    private readonly double m_pitch = recipe.Text("pitch") is { Length: > 0 } pitch ? Notation.Hertz(Notation.Key(pitch)) : 0, m_ratio = recipe.Number("ratio", 1);
    private readonly double m_voices = recipe.Number("voices", 1), m_spread = recipe.Number("spread"), m_wide = recipe.Number("wide");
    private readonly double m_repeat = recipe.Number("repeat", 1), m_every = recipe.Number("every", 0.1), m_rise = recipe.Number("rise"), m_fade = recipe.Number("fade");
    /// <summary>
    /// The added zeros replace numbers left out, so rate, depth and, for vibrato, delay can be read
    /// by index.
    /// </summary>
    private readonly double[] m_vibrato = [.. recipe.Numbers("vibrato"), 0, 0, 0], m_tremolo = [.. recipe.Numbers("tremolo"), 0, 0];
    /// <summary>
    /// A ringing layer sets its own duration and ignores the note's length. A release in the recipe
    /// switches this off, even for a struck source.
    /// </summary>
    private readonly bool m_rings = recipe.Attribute("release") == null
        && (Source.Strikes(recipe) || recipe.Attribute("swell") != null || recipe.Number("decay") > 0 && recipe.Number("sustain") == 0);

    /// <summary>Seconds until the note has died away.</summary>
    public double End(Note note) => m_at + Once(note) + (m_repeat - 1) * m_every;

    /// <summary>Adds the note to the target. In a loop, tails wrap round, and a layer that neither has a length nor dies away sounds all the time.</summary>
    public void Play(Samples target, int at, Note note, bool loop)
    {
        for (int r = 0; r < m_repeat; r++)
        {
            for (int v = 0; v < m_voices; v++)
            {
                // Places run evenly from -1 to 1: three voices stand at -1, 0 and 1. Dividing by
                // the root of their number keeps the loudness about the same.
                double place = m_voices == 1 ? 0 : 2 * v / (m_voices - 1) - 1, gain = note.Gain * note.Force * m_gain * Levels.Factor(m_fade * r) / Math.Sqrt(m_voices);
                var one = note with { Hertz = Hertz(note) * Math.Pow(2, (m_rise * r + m_spread * place / 100) / 12), Seed = note.Seed * 97 + r * 16 + v, Gain = gain };
                Sing(target, at + (int)((m_at + r * m_every) * Samples.Rate), one, Once(note), m_pan + m_wide * place, loop);
            }
        }
    }

    private double Hertz(Note note) => (m_pitch > 0 ? m_pitch : note.Hertz) * note.Tune * m_ratio;
    /// <summary>
    /// For a ringing layer the first that applies wins: the swell's last point, the ring of a
    /// struck source, then attack and decay.
    /// </summary>
    private double Once(Note note) => !m_rings ? note.Length + m_release
        : m_swell.End > 0 ? m_swell.End
        : Source.Strikes(m_recipe) ? Source.Ring(m_recipe, Hertz(note)) : m_attack + m_decay;

    private void Sing(Samples target, int at, Note note, double seconds, double pan, bool loop)
    {
        bool endless = loop && !m_rings && note.Length == 0;   // such a layer is sung twice, and the second turn is kept: its end fits its beginning
        // Without an endless layer the period is 0, so the test n >= period below lets everything
        // through.
        int period = endless ? target.Length : 0, frames = endless ? 2 * period : (int)(seconds * Samples.Rate);
        double length = period / (double)Samples.Rate, stretch = endless ? WholeTurns(note, length) : 1, bright = 0.4 + 0.6 * Math.Min(note.Force, 1.5);
        // Equal power: the middle gives 1 on both sides, pan -1 gives 1.41 left and 0 right.
        float left = (float)(note.Gain * Math.Sqrt(2) * Math.Cos((pan + 1) * Math.PI / 4)), right = (float)(note.Gain * Math.Sqrt(2) * Math.Sin((pan + 1) * Math.PI / 4));
        var source = Source.Make(m_recipe, note, period);
        var mouth = m_recipe.Text("mouth") == "no" ? null : note.Mouth;
        Filter low = default, high = default, band = default, steep = default;
        Span<float> block = stackalloc float[Block];
        double amplitude = Amplitude(0, note, length);
        for (int n = 0; n < frames; n += Block)
        {
            double t = (endless ? n % period : n) / (double)Samples.Rate;
            source.Fill(block, Frequency(t, note, length) * stretch);
            if (m_low.Used)
            {
                low.Low(block, m_low.At(t, note.Hertz) * bright, m_q);
            }

            if (m_high.Used)
            {
                high.High(block, m_high.At(t, note.Hertz), 0.7);
            }

            if (m_band.Used)
            {
                band.Band(block, m_band.At(t, note.Hertz), m_q);
            }

            if (m_band.Used)
            {
                // The second pass needs its own filter state; it makes the band's flanks steeper.
                steep.Band(block, m_band.At(t, note.Hertz), m_q);
            }

            mouth?.Shape(block, t, m_recipe.Name == "Noise");
            if (m_drive > 0)
            {
                foreach (ref float x in block)
                {
                    // Whatever the drive, 1/3 comes out as 1/3; quieter samples are raised and
                    // louder ones flattened.
                    x = (float)(Math.Tanh(x * m_drive * 3) / Math.Tanh(m_drive) / 3);
                }
            }

            // The gain moves in a straight line to this value within the block, as steps could be
            // heard as clicks.
            double next = Amplitude((endless ? (n + Block) % period : n + Block) / (double)Samples.Rate, note, length);
            for (int i = 0; i < Block && n >= period; i++)
            {
                int place = at + n - period + i;
                if (place >= target.Length && !loop)
                {
                    return;
                }

                while (place >= target.Length)
                {
                    place -= target.Length;
                }

                float x = block[i] * (float)(amplitude + (next - amplitude) * i / Block);
                target.Left[place] += x * left;
                target.Right[place] += x * right;
            }
            amplitude = next;
        }
    }

    private double Frequency(double t, Note note, double loop)
    {
        double vibrato = m_vibrato[1] == 0 ? 0 : m_vibrato[1] * Math.Clamp((t - m_vibrato[2]) * 4, 0, 1) * Math.Sin(Math.Tau * t * Whole(m_vibrato[0], loop));
        // The slide waits for the first 18% of the note and is complete at about 89%.
        double slide = note.Slide == 0 ? 0 : note.Slide * Math.Clamp(t / note.Length * 1.4 - 0.25, 0, 1);
        return note.Hertz * Math.Pow(2, (m_bend.At(t) + vibrato + slide) / 12);
    }

    private double Amplitude(double t, Note note, double loop)
    {
        double a = m_swell.At(t) * (1 - m_tremolo[1] * (0.5 - 0.5 * Math.Cos(Math.Tau * t * Whole(m_tremolo[0], loop)))), held = m_rings ? t : Math.Min(t, note.Length);
        if (loop > 0)
        {
            return a;
        }

        // Decay and release are the seconds in which a level falls by 60 dB, the decay towards the
        // sustain. As held stops at the note's end, the release starts from the level reached
        // there, even within the attack.
        a *= held < m_attack ? held / m_attack : m_decay == 0 || Source.Strikes(m_recipe) ? 1 : m_sustain + (1 - m_sustain) * Math.Pow(10, -3 * (held - m_attack) / m_decay);
        return t > held ? a * Math.Pow(10, -3 * (t - held) / m_release) : a;
    }

    /// <summary>
    /// Fits whole cycles into the loop, at least one: 5.3 Hz over 2 s is 10.6 cycles, so 11, and
    /// the rate becomes 5.5.
    /// </summary>
    private static double Whole(double rate, double loop) => loop == 0 ? rate : Math.Max(1, Math.Round(rate * loop)) / loop;

    /// <summary>The small change of pitch with which a wave ends a loop where it began.</summary>
    private double WholeTurns(Note note, double loop)
    {
        // Adds up the frequency over the loop to count its cycles; 100.4 turns give 100 / 100.4,
        // about 0.996.
        double step = Block / (double)Samples.Rate, turns = Enumerable.Range(0, (int)Math.Round(loop / step)).Sum(i => Frequency(i * step, note, loop)) * step;
        return Math.Max(1, Math.Round(turns)) / turns;
    }
}
