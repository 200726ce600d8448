/*
 * Makes the raw signal of a single note, before anything else shapes it. Make picks the kind from
 * the recipe's element name, and the caller then asks for block after block with Fill. Each source
 * keeps its place between these calls, so blocks must be fetched in order and an instance can't be
 * shared between notes. Strikes and Ring tell, without making a source, whether a note ends by
 * itself and after how long.
 */
using System.Xml.Linq;

namespace ContentBuilder.Sounds;

/// <summary>What swings: a wave, struck partials, a plucked string or noise.</summary>
internal abstract class Source
{
    /// <summary>
    /// Overwrites the whole block and carries on where the last one ended. Only Tone follows hertz
    /// from block to block; the others ignore it, and Struck and Pluck keep the pitch they were
    /// made with.
    /// </summary>
    public abstract void Fill(Span<float> block, double hertz);

    /// <summary>
    /// An element with any other name becomes Noise. The period matters to Noise alone.
    /// </summary>
    public static Source Make(XElement recipe, Note note, int period) =>
        recipe.Name == "Tone" ? new Tone(Wave.Named(recipe.Text("wave", "1")), note.Seed)
        : recipe.Name == "Struck" ? new Struck(recipe, note.Hertz)
        : recipe.Name == "Pluck" ? new Pluck(recipe, note) : new Noise(recipe.Number("grains"), note.Seed, period);

    /// <summary>Whether the source dies away by itself.</summary>
    public static bool Strikes(XElement recipe) => recipe.Name == "Struck" || recipe.Name == "Pluck";

    /// <summary>Seconds that a struck or plucked note rings; lower notes ring longer.</summary>
    public static double Ring(XElement recipe, double hertz) =>
        Lower(hertz) * (recipe.Name == "Pluck" ? recipe.Number("decay", 1) : Partials(recipe).Max(p => p[2])) * 0.9;

    /// <summary>
    /// Factor for the ringing time, 1 at 262 Hz: two octaves down, 65.5 Hz, gives 2, and two
    /// octaves up, 1048 Hz, gives 0.5. The same factor must serve Ring and the decays below, or
    /// notes would be cut off early.
    /// </summary>
    private static double Lower(double hertz) => Math.Clamp(Math.Sqrt(262 / hertz), 0.3, 2);
    /// <summary>
    /// Partials are split by commas, each with three numbers: multiple of the pitch, level, and
    /// seconds to fall by 60 dB.
    /// </summary>
    private static IEnumerable<double[]> Partials(XElement recipe) =>
        recipe.Need("partials").Split(',').Select(p => p.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Notation.Number).ToArray());

    private sealed class Tone(Wave wave, int seed) : Source
    {
        /// <summary>
        /// The seed sets the starting point, so notes with different seeds don't start in step, yet
        /// each render comes out the same.
        /// </summary>
        private double m_phase = new Random(seed).NextDouble() * Wave.Size;

        public override void Fill(Span<float> block, double hertz)
        {
            float[] table = wave.Table(hertz);
            double step = hertz / Samples.Rate * Wave.Size;
            foreach (ref float x in block)
            {
                int i = (int)m_phase;
                // Interpolates between neighbours; i + 1 may be Wave.Size, which is why tables
                // have one entry more.
                x = table[i] + (float)(m_phase - i) * (table[i + 1] - table[i]);
                m_phase += step;
                if (m_phase >= Wave.Size)
                {
                    m_phase -= Wave.Size;
                }
            }
        }
    }

    private sealed class Struck(XElement recipe, double hertz) : Source
    {
        /// <summary>
        /// Each partial is a decaying sine made by recurrence, two multiplications a sample: next =
        /// Turn * Last - Fall * Before. Partials from 0.4 of the sample rate up are left out, as
        /// they come close to folding back.
        /// </summary>
        private readonly (double Turn, double Fall, double Last, double Before)[] m_partials = [.. Partials(recipe).Where(p => p[0] * hertz < Samples.Rate * 0.4).Select(p =>
        {
            // Per-sample decay: after p[2] * Lower seconds the level is 10^-3, or -60 dB. Ring
            // stops at 0.9 of that time, at -54 dB.
            double fall = Math.Pow(10, -3 / (p[2] * Lower(hertz) * Samples.Rate)), turn = Math.Tau * p[0] * hertz / Samples.Rate;
            return (2 * fall * Math.Cos(turn), fall * fall, 0.4 * p[1] * Math.Sin(turn) * fall, 0.0);
        })];

        public override void Fill(Span<float> block, double _)
        {
            block.Clear();
            // By reference, so that the state of each partial is kept for the next block.
            foreach (ref var p in m_partials.AsSpan())
            {
                foreach (ref float x in block)
                {
                    x += (float)p.Last;
                    (p.Last, p.Before) = (p.Turn * p.Last - p.Fall * p.Before, p.Last);
                }
            }
        }
    }

    /// <summary>A burst of noise that runs round in a line as long as the string and loses its edge.</summary>
    private sealed class Pluck : Source
    {
        private readonly float[] m_string;
        private readonly float m_fall, m_soft, m_tune;
        private int m_place;
        private float m_last, m_in, m_out;

        public Pluck(XElement recipe, Note note)
        {
            double bright = recipe.Number("bright", 0.5), period = Samples.Rate / note.Hertz;
            m_soft = (float)(0.5 * (1 - bright));
            // One trip round must last exactly a period: whole places, plus the delay of the
            // softening, plus a rest of 0.2 to 1.2 that the tuning filter makes up. At 440 Hz,
            // 48000 samples a second and bright 0.5: 109.09 = 108 + 0.25 + 0.84.
            int length = (int)(period - m_soft - 0.2), pick = Math.Max(1, (int)(length * recipe.Number("pick", 0.2)));
            double rest = period - m_soft - length;
            m_tune = (float)((1 - rest) / (1 + rest));
            m_fall = (float)Math.Pow(10, -3 * period / (recipe.Number("decay", 1) * Lower(note.Hertz) * Samples.Rate));
            float[] burst = new float[length];
            var random = new Random(note.Seed);
            // A weaker or duller pluck gives a smaller share and so a smoother burst; at 1 the
            // noise passes unchanged.
            float smooth = 0, smoother = 0, share = (float)Math.Clamp(bright * Math.Min(note.Force, 1.3), 0.08, 1);
            for (int i = 0; i < length; i++)
            {
                smooth += share * (random.NextSingle() * 2 - 1 - smooth);
                burst[i] = smoother += share * (smooth - smoother);
            }
            // Taking away a copy moved by the picking place weakens the harmonics that have a node
            // there: with 0.2, every fifth.
            m_string = [.. burst.Select((x, i) => x - 0.9f * burst[(i + length - pick) % length])];
            // Without its mean, which the softening would let through, the string holds no
            // constant offset. The scale gives it an RMS of 0.35, like the tables of Wave.
            float mean = m_string.Average(), scale = 0.35f / (float)Math.Sqrt(m_string.Average(x => (x - mean) * (x - mean)));
            for (int i = 0; i < length; i++)
            {
                m_string[i] = (m_string[i] - mean) * scale;
            }
        }

        public override void Fill(Span<float> block, double _)
        {
            foreach (ref float x in block)
            {
                float now = m_string[m_place], soft = (now + (m_last - now) * m_soft) * m_fall;
                // An all-pass filter: it delays by the rest without changing levels. It needs the
                // previous soft in m_in, so m_in is updated afterwards.
                m_out = m_in + m_tune * (soft - m_out);
                (m_last, m_in) = (now, soft);
                x = m_string[m_place] = m_out;
                m_place = (m_place + 1) % m_string.Length;
            }
        }
    }

    private sealed class Noise(double grains, int seed, int period) : Source
    {
        private Random m_random = new(seed);
        private int m_done;

        public override void Fill(Span<float> block, double _)
        {
            foreach (ref float x in block)
            {
                // Restarting from the same seed makes the noise repeat exactly every period
                // samples, across block borders too.
                if (period > 0 && m_done++ % period == 0)
                {
                    m_random = new Random(seed);
                }

                double r = m_random.NextDouble(), rare = grains / Samples.Rate;
                // Without grains, steady noise from -0.5 to 0.5. Otherwise single clicks of size 1
                // to 5 and either sign, on average grains per second; the rest is silence.
                x = grains == 0 ? (float)(r - 0.5) : r > rare ? 0 : (float)(4 * m_random.NextDouble() + 1) * (r < rare / 2 ? 1 : -1);
            }
        }
    }
}
