/*
 * Turns recipes into finished clips. Read must have taken in all files before anything is
 * rendered, since the dictionaries are then only looked up, also by several threads. Render
 * collects a sound's parts, each a layer with a note and a time, mixes them, adds the room and
 * sets the loudness; a sound with "of" is made from another finished sound instead. Play serves
 * scores, which ask for single notes of an instrument.
 */
using System.Xml.Linq;

namespace ContentBuilder.Sounds;

/// <summary>Reads the sound recipes and renders them, from several threads if need be.</summary>
public sealed class Synthesiser
{
    private static readonly string[] s_phrases = ["cheer", "hit", "overtake", "boast"];
    /// <summary>
    /// An instrument is calibrated on first use; the Lazy lets one thread do it while others wait
    /// for the result.
    /// </summary>
    private readonly Dictionary<string, (XElement Recipe, Lazy<(Layer[] Layers, double Gain)> Tuned)> m_instruments = [];
    /// <summary>
    /// The group is the root element of the sound's file, which supplies shared settings. The shift
    /// is in semitones.
    /// </summary>
    private readonly Dictionary<string, (XElement Recipe, XElement Group, double Shift)> m_sounds = [];

    public IEnumerable<string> Sounds => m_sounds.Keys;

    /// <summary>Adds the instruments, sounds and voices of a file. A sound with steps becomes a series.</summary>
    public void Read(XElement file)
    {
        foreach (var item in file.Elements())
        {
            string name = item.Need("name");
            double[] steps = item.Numbers("steps");
            if (item.Name == "Instrument")
            {
                // Add throws on a name that is already there, so names must be unique over all
                // files.
                m_instruments.Add(name, (item, new(() => Calibrate(item))));
            }
            else if (item.Name == "Voice")
            {
                foreach (string phrase in s_phrases)
                {
                    // Each voice yields one sound per phrase. Render finds the text again by what
                    // follows the last underscore, so a phrase can't contain one.
                    m_sounds.Add($"{name}_{phrase}", (item, file, 0));
                }
            }
            else if (steps.Length == 0)
            {
                m_sounds.Add(name, (item, file, 0));
            }
            else
            {
                for (int i = 0; i < steps.Length; i++)
                {
                    m_sounds.Add($"{name}_{i + 1}", (item, file, steps[i]));
                }
            }
        }
    }

    /// <summary>Renders a sound at the loudness of its group.</summary>
    public Clip Render(string name)
    {
        var (recipe, group, shift) = m_sounds[name];
        // Semitones to a frequency ratio: shifts of -5 and -7 add up to -12, which gives 0.5, an
        // octave lower.
        double tune = Math.Pow(2, (group.Number("shift") + shift) / 12);
        bool loop = recipe.Number("loop") > 0;
        // The parts are a query that runs only when Mix gets them; a sound with "of" never makes
        // them.
        var parts = recipe.Name == "Voice" ? Speak(recipe, recipe.Need(name.Split('_')[^1])) : recipe.Elements().SelectMany((item, i) => Parts(item, i, tune));
        string other = recipe.Text("of");
        var samples = other != "" ? Replay(Render(other).Samples, new Curve(recipe.Need("rate"))) : Mix([.. parts], recipe.Number("loop"));
        // The room comes before Finish, so that the loudness is set with the echo included. A
        // sound's own room replaces the group's, while its level is added to the group's loudness.
        Room.Apply(samples, samples, recipe.Number("room", group.Number("room")), 0.6, loop);
        samples = Levels.Finish(samples, group.Number("loudness") + recipe.Number("level"), loop, !loop);
        return new Clip(name, group.Need("group"), samples, loop, false);
    }

    public bool IsLoop(string name) => m_sounds[name].Recipe.Number("loop") > 0;

    /// <summary>The interface cues and racer effects that a sound serves. In a series each cue has a sound of its own, if there are as many.</summary>
    public string[] CuesOf(string name)
    {
        XElement recipe = m_sounds[name].Recipe;
        string[] cues = recipe.Words("for");
        // With three steps and three cues, "name_2" serves only the second cue; if the counts
        // differ, each sound of the series serves all of them.
        return cues.Length > 1 && recipe.Numbers("steps").Length == cues.Length ? [cues[int.Parse(name.Split('_')[^1]) - 1]] : cues;
    }

    /// <summary>Plays a note of an instrument; all instruments are equally loud at their usual pitch.</summary>
    internal Samples Play(string instrument, int key, Note note)
    {
        var (recipe, tuned) = m_instruments[instrument];
        string[] range = recipe.Words("range");
        if (range.Length == 2 && (key < Notation.Key(range[0]) || key > Notation.Key(range[1])))
        {
            throw recipe.Fault($"cannot play {Notation.Name(key)}");
        }

        // The calibrated gain replaces whatever Gain the caller has set.
        return Play(tuned.Value.Layers, note with { Gain = tuned.Value.Gain });
    }

    private static Samples Play(Layer[] layers, Note note)
    {
        // Long enough for the layer that ends last.
        var samples = new Samples((int)(layers.Max(l => l.End(note)) * Samples.Rate) + 1);
        foreach (var layer in layers)
        {
            layer.Play(samples, 0, note, false);
        }

        return samples;
    }

    private static (Layer[], double) Calibrate(XElement instrument)
    {
        Layer[] layers = [.. instrument.Elements().Select(e => new Layer(e))];
        var note = Play(layers, new Note(Notation.Hertz(Notation.Key(instrument.Text("usual", "C4"))), 0.4));
        // Brings the usual note, C4 if none is named, to -20 plus the instrument's level: measured
        // at -26 with level 0, it is raised by 6 dB. The layers are returned to be used for all
        // later notes.
        return (layers, Levels.Factor(instrument.Number("level") - 20 - Levels.Loudness(note, true)));
    }

    private static Samples Mix((double At, Layer Layer, Note Note)[] parts, double loop)
    {
        // Other sounds get 0.7 s after the last part, room for the echo that is added later in the
        // same buffer. The length is rounded to whole blocks, so a loop may differ from its recipe
        // by up to half a block.
        double end = loop > 0 ? loop : parts.Max(p => p.At + p.Layer.End(p.Note)) + 0.7;
        var samples = new Samples((int)Math.Round(end * Samples.Rate / Layer.Block) * Layer.Block);
        foreach (var (at, layer, note) in parts)
        {
            layer.Play(samples, (int)(at * Samples.Rate), note, loop > 0);
        }

        return samples;
    }

    private IEnumerable<(double At, Layer Layer, Note Note)> Parts(XElement item, int seed, double tune)
    {
        if (item.Name != "Play")
        {
            // A bare layer counts as one note of key 60 from time 0; its position in the recipe is
            // its seed.
            return [(0, new Layer(item), new Note(Notation.Hertz(60), item.Number("length"), 1, seed, 1, tune))];
        }

        var (layers, gain) = m_instruments[item.Need("on")].Tuned.Value;
        double level = gain * Levels.Factor(item.Number("level")), hold = item.Number("hold", 1);
        return from place in Notation.Tokens(item.Need("notes"), item.Number("every", 0.1))
               from key in place.Token.TrimEnd('!', '?').Split('+')
               let note = new Note(Notation.Hertz(Notation.Key(key)), place.Length * hold, Notation.Force(place.Token), seed + (int)(place.Start * 1000), level, tune)
               from layer in layers
               select (item.Number("at") + place.Start, layer, note);
    }

    /// <summary>A loop read faster and slower along a curve: an engine that revs up.</summary>
    private static Samples Replay(Samples loop, Curve rate)
    {
        float[] samples = new float[(int)(rate.End * Samples.Rate)];
        double place = 0;
        // The curve gives the step through the loop: at 2 every other sample is read, an octave
        // higher. The remainder keeps the place inside the loop however long the curve lasts.
        for (int n = 0; n < samples.Length; n++, place = (place + rate.At(n / (double)Samples.Rate)) % loop.Length)
        {
            float here = loop.Left[(int)place], next = loop.Left[((int)place + 1) % loop.Length];
            // Fades in over 480 samples, as reading starts at once at full level, and interpolates
            // between samples, from the last one towards the first.
            samples[n] = Math.Min(1, n / 480f) * (here + (float)(place % 1) * (next - here));
        }
        // Only the left channel is read; the right gets an array of its own, so that changing one
        // channel leaves the other alone.
        return new Samples(samples, [.. samples]);
    }

    private static IEnumerable<(double At, Layer Layer, Note Note)> Speak(XElement voice, string phrase) =>
        from place in Notation.Tokens(phrase, voice.Number("pace", 0.12))
        let letters = string.Concat(place.Token.TakeWhile(char.IsLetter))
        let steps = place.Token[letters.Length..].Split('>').Select(Notation.Number).ToArray()
        let note = new Note(Notation.Hertz(Notation.Key(voice.Need("pitch")) + steps[0]), place.Length * 0.94) { Slide = steps[^1] - steps[0] }
        from layer in voice.Elements()
        select (place.Start, new Layer(layer), note with { Mouth = new Mouth(letters, place.Length, voice.Number("head", 1)) });
}
