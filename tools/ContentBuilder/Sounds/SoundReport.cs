/*
 * Fills a folder with a sound file for each clip, a table of levels and a text for each piece of
 * music. Write goes through the recipe files in turn, filling one Synthesiser and collecting the
 * renders as delayed calls, then runs these in parallel; the Synthesiser must be complete before
 * they start. Measure turns a finished clip into its row of the table. Describe needs no audio: it
 * walks through the notes and chords of a Score and puts its remarks under the bar they belong to.
 */
using System.Collections.Concurrent;
using System.Xml.Linq;
using Engine;
using static System.FormattableString;

namespace ContentBuilder.Sounds;

/// <summary>Renders all sounds and music, writes down what can be measured of them, and checks scores.</summary>
public static class SoundReport
{
    private const string Header = """
        LUFS: loops and music as a whole, others the loudest 0.2 s. Peak, DC: dB of full scale. First: milliseconds to a tenth of the peak. Seam: the kink at
        the end of a loop, against the sharpest one inside it (above 1: a click). Bands: percent of the power below 150 Hz, 510, 1700, 5900 and above.
        group     name                      seconds   LUFS   peak    DC  first  seam  bands

        """;

    /// <param name="source">The content, with the recipes.</param>
    /// <param name="output">Gets the sounds, their figures and the scores in words.</param>
    public static void Write(string source, string output)
    {
        Directory.CreateDirectory(output);
        var synthesiser = new Synthesiser();
        var renders = new List<Func<Clip>>();
        foreach ((string name, XElement file) in Recipe.LoadAll(source))
        {
            if (file.Name != "Music")
            {
                synthesiser.Read(file);
            }
            else
            {
                // Delayed, because the music may play instruments from a file that is yet to be
                // read.
                renders.Add(() => new Score(file, false).Render(synthesiser, name));
            }

            if (file.Element("LastLap") != null)
            {
                renders.Add(() => new Score(file, true).Render(synthesiser, name + "_last_lap"));
            }

            if (file.Name == "Music")
            {
                File.WriteAllText(Path.Combine(output, name + ".txt"), Describe(new Score(file, false)));
            }
        }
        // Sounds has all its names only after the last file is read, so this must stay behind the
        // loop.
        renders.AddRange(synthesiser.Sounds.Select(s => (Func<Clip>)(() => synthesiser.Render(s))));
        var lines = new ConcurrentBag<string>();
        // NoBuffering hands out one render at a time, so short sounds don't wait in a chunk behind
        // a long piece.
        Parallel.ForEach(Partitioner.Create(renders, EnumerablePartitionerOptions.NoBuffering), render =>
        {
            var clip = render();
            lines.Add(Measure(clip));
            using FileStream file = File.Create(Path.Combine(output, clip.Name + WaveFile.Extension));
            WaveFile.Write(file, clip.ToShorts(), clip.Stereo ? 2 : 1);
        });
        // The threads finish in no fixed order; sorting the rows, which begin with group and name,
        // keeps the table comparable between runs.
        File.WriteAllText(Path.Combine(output, "levels.txt"), Header + string.Concat(lines.Order(StringComparer.Ordinal)));
    }

    private static string Measure(Clip clip)
    {
        var s = clip.Samples;
        float peak = Levels.Peak(s);
        // The second difference of the left channel, 0 on a straight line. The indices wrap: for
        // 10 samples Kink(10) takes numbers 8, 9 and 0, which is the step across the seam.
        double Kink(int i) => Math.Abs(s.Left[i % s.Length] - 2 * s.Left[(i - 1) % s.Length] + s.Left[i - 2]);
        double seam = clip.Loop ? Kink(s.Length) / Enumerable.Range(2, s.Length - 2).Max(Kink) : 0, below = 0;
        double[] shares = new double[5];
        for (int i = 0; i < 5; i++)
        {
            float[] band = [.. s.Left.Zip(s.Right, (l, r) => l + r)];
            // The first four rounds keep what lies below 150, 510, 1734 and 5896 Hz; the fifth
            // skips the filter and gives the whole power. Two turns make the cut steeper.
            for (int turn = 0; i < 4 && turn < 2; turn++)
            {
                default(Filter).Low(band, 150 * Math.Pow(3.4, i), 0.7);
            }

            // Each power includes the bands beneath it, so a band's share is what it adds: powers
            // of 2, 5 and 6 give 2, 3 and 1. The right side is worked out before below changes.
            double power = band.Sum(x => (double)x * x);
            (shares[i], below) = (Math.Max(0, power - below), power);
        }
        // Both channels are added up, so a fifth of the peak stands for a tenth in each. At 48000
        // samples a second, 48 make a millisecond.
        double dc = Math.Abs(s.Left.Average(x => (double)x)), first = s.Left.TakeWhile((x, i) => Math.Abs(x) + Math.Abs(s.Right[i]) < peak / 5).Count() / 48.0;
        string figures = Invariant($"{s.Length / 48000.0,7:0.00} {Levels.Loudness(s, !clip.Loop && clip.Group != "music"),6:0.0} {20 * Math.Log10(peak),6:0.0}");
        // A mean of 0 has a logarithm of minus infinity; -99 stands in for it and fits the column.
        string more = Invariant($"{Math.Max(-99, 20 * Math.Log10(dc)),5:0} {first,6:0.0} {(clip.Loop ? Invariant($"{seam:0.00}") : ""),5}");
        return $"{clip.Group,-9} {clip.Name,-26}{figures} {more}  {string.Join(' ', shares.Select(x => $"{100 * x / shares.Sum(),2:0}"))}\n";
    }

    /// <summary>Chords and lines as names, bar by bar, and what a strict teacher would mark.</summary>
    private static string Describe(Score score)
    {
        var text = new System.Text.StringBuilder();
        var notes = score.Notes.Where(n => n.Line.Name == "Line").OrderBy(n => n.Start).ToArray();
        for (double bar = 0; bar < score.Beats; bar += score.Bar)
        {
            // The bar is shifted by a hair, so that a start of 3.9999999 from rounding counts for
            // the bar at 4 and not for the one before.
            bool Here(double start) => start > bar - 1e-6 && start < bar + score.Bar - 1e-6;
            // Bars are numbered within their section: with 4 beats to a bar and a section from
            // beat 8, the bar at beat 12 is its second.
            var (name, begin) = score.Sections.Last(s => s.Start <= bar + 1e-6);
            text.Append($"{name}.{(bar - begin) / score.Bar + 1}  {string.Join(' ', score.Chords.Where(c => Here(c.Start)).Select(c => c.Name))}\n");
            foreach (var line in notes.Where(n => Here(n.Start)).GroupBy(n => n.Line))
            {
                var names = line.GroupBy(n => n.Start).Select(n => string.Join('+', n.Select(k => Notation.Name(k.Key)).Distinct()));
                text.Append($"    {line.Key.Text("name", line.Key.Text("on")),-12} {string.Join(' ', names)}\n");
            }
            for (double beat = bar; beat < bar + score.Bar - 1e-6; beat++)
            {
                var chord = score.Chords.Last(c => c.Start <= beat + 1e-6);
                // Notes that sound on the beat and for more than 0.3 beats after it; shorter
                // remainders are not held against the harmony.
                var now = notes.Where(n => n.Start <= beat + 1e-6 && n.Start + n.Length > beat + 0.3).ToArray();
                // Only a note that begins on this beat is judged, so a held one is not reported
                // again on later beats.
                foreach (var note in now.Where(n => !chord.Chord.Has(n.Key) && n.Start > beat - 0.1))
                {
                    // Up to two semitones count as a step: D4 (62) may go to C4 (60), but going to
                    // B3 (59) is marked. The 0.01 passes over notes struck together with this one.
                    if (notes.FirstOrDefault(n => n.Line == note.Line && n.Start > note.Start + 0.01).Key is var next && Math.Abs(next - note.Key) > 2)
                    {
                        text.Append($"  ! beat {beat - bar + 1}: {Notation.Name(note.Key)} is foreign to {chord.Name} and left by a leap\n");
                    }
                }

                // 1 and 13 semitones are a minor second and a minor ninth, as E4 (64) against F4
                // (65). Taking b above a finds a pair once, and Distinct drops the same keys from
                // further lines.
                foreach (var (low, high) in now.SelectMany(a => now.Where(b => b.Key - a.Key is 1 or 13 && b.Line != a.Line).Select(b => (a.Key, b.Key))).Distinct())
                {
                    text.Append($"  ! beat {beat - bar + 1}: {Notation.Name(low)} rubs against {Notation.Name(high)}\n");
                }
            }
        }
        return text.ToString();
    }
}
