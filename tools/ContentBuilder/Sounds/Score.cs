/*
 * Turns a music recipe into a list of timed notes and renders them as a clip. The constructor
 * walks through the form, and Add appends each section at Beats, which grows as it goes. Drums
 * become notes directly, while Line resolves its tokens against the section's chords through
 * Follow and Keys. Times are in beats until Render, where Seconds applies tempo and swing; the
 * notes are then mixed into a dry and a hall buffer, which Room and Levels finish.
 */
using System.Globalization;
using System.Xml.Linq;

namespace ContentBuilder.Sounds;

/// <summary>A piece of music, put together from the sections of its form. The last lap has its own speed, key and additional lines.</summary>
public sealed class Score
{
    private readonly XElement m_recipe, m_change;
    private readonly double m_tempo, m_swing;

    public Score(XElement recipe, bool last)
    {
        m_recipe = recipe;
        // The empty element makes later reads fall back to their defaults, so an ordinary lap
        // needs no case of its own.
        m_change = last ? recipe.Element("LastLap") ?? throw recipe.Fault("has no LastLap") : new XElement("LastLap");
        m_tempo = m_change.Number("tempo", recipe.Number("tempo", 120));
        m_swing = recipe.Number("swing", 0.5);
        Bar = recipe.Number("beats", 4);
        string[] form = recipe.Words("form");
        // Add reads the fields set above, so they must come first. The last section gets the first
        // as its next, as in a loop.
        for (int i = 0; i < form.Length; i++)
        {
            Add(Find("Section", form[i]), Find("Section", form[(i + 1) % form.Length]));
        }
    }

    public List<ScoreNote> Notes { get; } = [];
    public List<ScoreChord> Chords { get; } = [];
    public List<(string Name, double Start)> Sections { get; } = [];
    public double Bar { get; }
    public double Beats { get; private set; }
    private bool Loops => m_recipe.Text("loop") != "no";

    /// <summary>Renders the piece; a loop is exactly as long as its beats.</summary>
    public Clip Render(Synthesiser synthesiser, string name)
    {
        // 16 beats at 120 are 8 s, so 384000 samples. A piece that does not loop gets 3 s more for
        // its tails.
        int length = (int)Math.Round(Beats * 60 / m_tempo * Samples.Rate);
        Samples dry = new(Loops ? length : length + 3 * Samples.Rate), hall = new(dry.Length);
        var random = new Random(1);   // players are never quite together
        var sung = new Dictionary<(string, int, int, int, int), Samples>();
        foreach (var note in Notes)
        {
            double start = Seconds(note.Start), held = Seconds(note.Start + note.Length) - start;
            // Notes with the same id share one rendering: the length counts in steps of 4 ms, the
            // force in fifths, and the quarter of the beat picks one of three variants.
            var id = (note.Instrument, note.Key, (int)(held * 250), (int)(note.Force * 5), (int)(note.Start * 4) % 3);   // no two hits in a row are the same
            if (!sung.TryGetValue(id, out var samples))
            {
                sung[id] = samples = Levels.Trim(synthesiser.Play(note.Instrument, note.Key, new Note(Notation.Hertz(note.Key), held, note.Force, sung.Count + 1)), 70);
            }

            double level = Levels.Factor(note.Line.Number("level")) * (note.Start % 1 < 0.01 ? 1 : 0.9), pan = note.Line.Number("pan");
            // Pan only lowers the far side: 0.5 gives 0.5 left and 1 right.
            float left = (float)(level * Math.Min(1, 1 - pan)), right = (float)(level * Math.Min(1, 1 + pan)), room = (float)note.Line.Number("room", 0.25);
            // The shift is up to 3 ms either way and could put a note at the very start before
            // sample 0.
            int place = Math.Max(0, (int)((start + random.NextDouble() * 0.006 - 0.003) * Samples.Rate));
            for (int i = 0; i < samples.Length && (place < dry.Length || Loops); i++, place++)
            {
                if (place >= dry.Length)
                {
                    place -= dry.Length;
                }

                float l = samples.Left[i] * left, r = samples.Right[i] * right;
                dry.Left[place] += l;
                dry.Right[place] += r;
                hall.Left[place] += l * room;
                hall.Right[place] += r * room;
            }
        }
        Room.Apply(hall, dry, 1, m_recipe.Number("hall", 1.1), Loops);
        return new(name, "music", Levels.Finish(dry, -17.5 + m_recipe.Number("level") + m_change.Number("level"), Loops, false), Loops, true);
    }

    /// <summary>
    /// Swing is the place of the half beat: with 0.6, beat 1.5 sounds at 1.6, which is 0.8 s at
    /// 120. 0.5 keeps the beat even.
    /// </summary>
    private double Seconds(double beat)
    {
        double part = beat - Math.Floor(beat);
        return (Math.Floor(beat) + (part < 0.5 ? part * 2 * m_swing : m_swing + (part - 0.5) * 2 * (1 - m_swing))) * 60 / m_tempo;
    }

    private XElement Find(string kind, string name) =>
        m_recipe.Elements(kind).FirstOrDefault(s => s.Text("name") == name) ?? throw m_recipe.Fault($"has no {kind} {name}");

    /// <summary>What a section says itself, or the section that it is like.</summary>
    private string Said(XElement section, string what) =>
        section.Text(what, section.Text("like") is { Length: > 0 } like ? Find("Section", like).Text(what) : "");

    private void Add(XElement section, XElement next)
    {
        string text = Said(section, "chords");
        int bars = text.Count(c => c == '|') + 1;
        double end = Beats + bars * Bar;
        var chords = Notation.Bars(text, bars, Beats, Bar).Select(c => new ScoreChord(c.Token, c.Start, c.Length, Chord.Named(c.Token))).ToList();
        Sections.Add((section.Need("name"), Beats));
        Chords.AddRange(chords);
        // This extra chord at the section's end stays out of Chords. It keeps chords[next] in Line
        // within the list and gives > its goal in the last bar.
        chords.Add(new("", end, 0, Chord.Named(Said(next, "chords").Split(' ')[0])));
        var own = section.Elements().ToList();
        if (section.Attribute("like") is { } like)
        {
            // A child of the same name replaces the one from the section that this one is like.
            own.AddRange(Find("Section", like.Value).Elements().Where(m => !own.Exists(s => s.Text("name") == m.Text("name"))));
        }

        string[] grooves = $"{Said(section, "groove")} {m_change.Text("groove")}".Split(' ', StringSplitOptions.RemoveEmptyEntries);
        foreach (var line in own.Concat(grooves.SelectMany(g => Find("Groove", g).Elements())))
        {
            if (line.Name == "Line")
            {
                Line(line, own, chords, bars);
            }
            else
            {
                foreach (var drum in line.Attributes().Where(a => a.Name.LocalName is not ("level" or "room" or "pan")))
                {
                    // Each character is one place on the grid: x.X. in a bar of four beats hits on
                    // 0 and 2, the second harder.
                    foreach (var (at, length, token) in Notation.Bars(string.Join(' ', drum.Value.ToCharArray()), bars, Beats, Bar))
                    {
                        Notes.Add(new(line, drum.Name.LocalName, at, length, 60, token == "X" ? 1.3 : token == "o" ? 0.6 : 1));
                    }
                }
            }
        }

        // This comes last because everything above takes Beats as the section's start.
        Beats = end;
    }

    /// <summary>
    /// Takes the notes in order of time: next is the first chord that has not yet begun, and each
    /// voicing is built from the one before.
    /// </summary>
    private void Line(XElement line, List<XElement> section, List<ScoreChord> chords, int count)
    {
        string text = line.Attribute("of") is { } of ? section.First(s => s.Text("name") == of.Value).Value : line.Value;
        // The shift is added to finished keys only, so voicings are still chosen around the
        // written key.
        int around = Notation.Key(line.Text("around", "C4")), octave = 4, shift = 12 * (int)line.Number("octave") + (int)m_change.Number("shift"), next = 0;
        // Strum is written in seconds and turned into beats: 0.02 at 120 is 0.04.
        double hold = line.Number("hold", 0.92), strum = line.Number("strum") * m_tempo / 60;
        int[] voicing = [];
        foreach (var (at, length, token) in Notation.Bars(text, count, Beats, Bar).SelectMany(n => Follow(n, chords)))
        {
            // This must be asked before the loop below moves next on.
            bool change = Math.Abs(chords[next].Start - at) < 1e-6;
            for (; chords[next].Start <= at + 1e-6; next++)
            {
                voicing = chords[next].Chord.Voice(around, voicing);
            }

            var chord = chords[Math.Max(0, next - 1)].Chord;
            int[] keys = Keys(token.TrimEnd('!', '?', '\''), chord, chords[next].Chord, change, voicing, around, ref octave);
            if (line.Text("under") == "yes")
            {
                keys = [.. keys.Select(chord.Under)];
            }

            foreach (string instrument in line.Words("on"))
            {
                for (int k = 0; k < keys.Length; k++)
                {
                    Notes.Add(new(line, instrument, at + k * strum, length * (token.Contains('\'') ? 0.4 : hold), keys[k] + shift, Notation.Force(token)));
                }
            }
        }
    }

    /// <summary>A held voicing moves on when the chord changes.</summary>
    private static IEnumerable<(double Start, double Length, string Token)> Follow((double Start, double Length, string Token) note, List<ScoreChord> chords)
    {
        double end = note.Start + note.Length;
        // Only tokens that begin with v are cut: one from beat 0 to 8 with a change at 4 becomes
        // two of 4 beats. A change at its very start or end cuts nothing.
        double[] cuts = [note.Start, .. chords.Select(c => c.Start).Where(s => note.Token[0] == 'v' && s > note.Start + 1e-6 && s < end - 1e-6), end];
        return cuts.Zip(cuts.Skip(1), (a, b) => (a, b - a, note.Token));
    }

    /// <summary>Piano keys of a token: notes (E5+G5), the voicing or one of its voices (v, v2), steps above the bass (5, -5 an octave lower), > into the next chord.</summary>
    private static int[] Keys(string token, Chord chord, Chord next, bool change, int[] voicing, int around, ref int octave)
    {
        if (token == "v")
        {
            return voicing;
        }

        if (token == ">")
        {
            return [next.Step(1, around) - 1];
        }

        if (token[0] == 'v')
        {
            // Numbers beyond the voicing go on an octave higher: v5 of three keys is the second
            // key plus 12.
            return [voicing[(token[1] - '1') % voicing.Length] + 12 * ((token[1] - '1') / voicing.Length)];
        }

        if (int.TryParse(token, CultureInfo.InvariantCulture, out int step))
        {
            // Where a chord begins, any step becomes the bass, so 5 plays 1; a minus still lowers
            // it by an octave.
            return [chord.Step(change ? 1 : Math.Abs(step), around) - (step < 0 ? 12 : 0)];
        }

        var keys = new List<int>();
        foreach (string name in token.Split('+'))
        {
            if (char.IsDigit(name[^1]))
            {
                // The octave outlasts the token: after E5 a plain G is G5.
                octave = name[^1] - '0';
            }

            keys.Add(Notation.Key(name.TrimEnd("0123456789".ToCharArray()) + octave));
        }
        return [.. keys];
    }
}
