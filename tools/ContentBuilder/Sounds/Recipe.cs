/*
 * Reads recipe files as XML and checks the names of elements and attributes against the Known
 * table. Load gets the file from Open and looks its elements up with Notation.Entry; LoadAll does
 * this for both folders. The extension methods then read the attributes: a missing one gives a
 * default, except in Need, which throws what Fault builds.
 */
using System.Xml.Linq;

namespace ContentBuilder.Sounds;

/// <summary>Recipe files and their attributes. What the language does not know is refused with file and line.</summary>
internal static class Recipe
{
    private const string Layer = "at length level pan pitch ratio bend vibrato tremolo attack decay sustain release swell "
        + "low high band q drive voices spread wide repeat every rise fade mouth";
    /// <summary>
    /// An entry must stay on one line, as its words are parted at spaces only and a line break
    /// would stick to a word. Load refuses an attribute until it is listed here.
    /// </summary>
    private const string Known = $"""
        Tone: {Layer} wave; Struck: {Layer} partials; Pluck: {Layer} bright pick; Noise: {Layer} grains; Play: on notes every hold at level;
        Sounds: group loudness room shift; Sound: name for steps loop level room of rate; Instruments: ; Instrument: name range usual level;
        Voice: name pitch head pace cheer hit overtake boast; Music: name tempo beats swing form loop level hall; LastLap: tempo shift level groove;
        Groove: name; Section: name like groove chords; Line: name on of under octave around hold strum level pan room
        """;

    public static XElement Load(string path)
    {
        var file = Open(path);
        // Beat is left out because its attributes are named after the drums that it plays.
        foreach (var item in file.DescendantsAndSelf().Where(i => i.Name != "Beat"))
        {
            string[] known = (Notation.Entry(Known, item.Name.LocalName) ?? throw item.Fault("is unknown")).Split(' ');
            if (item.Attributes().FirstOrDefault(a => !known.Contains(a.Name.LocalName)) is { } wrong)
            {
                throw item.Fault($"has no {wrong.Name}");
            }
        }
        return file;
    }

    private static XElement Open(string path)
    {
        try
        {
            // Fault takes the line and the path from what these two options store.
            return XElement.Load(path, LoadOptions.SetLineInfo | LoadOptions.SetBaseUri);
        }
        catch (System.Xml.XmlException failure)
        {
            throw new FormatException($"{path}({failure.LineNumber}): {failure.Message}");
        }
    }

    /// <summary>All recipes of the content by the names of their files: sounds first, then music.</summary>
    public static List<(string Name, XElement Recipe)> LoadAll(string source) =>
        [.. new[] { "sounds", "music" }.SelectMany(folder => Directory.GetFiles(Path.Combine(source, folder), "*.xml").Order(StringComparer.Ordinal))
            .Select(path => (Path.GetFileNameWithoutExtension(path), Load(path)))];

    public static string Text(this XElement item, string name, string otherwise = "") => (string?)item.Attribute(name) ?? otherwise;
    public static string Need(this XElement item, string name) => (string?)item.Attribute(name) ?? throw item.Fault($"needs {name}");
    /// <summary>
    /// Only a missing attribute gives the default; one that is no number throws.
    /// </summary>
    public static double Number(this XElement item, string name, double otherwise = 0) => item.Attribute(name) is { } a ? Notation.Number(a.Value) : otherwise;
    public static string[] Words(this XElement item, string name) => item.Text(name).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
    public static double[] Numbers(this XElement item, string name) => [.. item.Words(name).Select(Notation.Number)];

    /// <summary>
    /// Returned and not thrown, so that callers can write throw after ??.
    /// </summary>
    public static FormatException Fault(this XElement item, string what) =>
        new($"{new Uri(item.BaseUri).LocalPath}({((System.Xml.IXmlLineInfo)item).LineNumber}): {item.Name} {item.Text("name")} {what}");
}
