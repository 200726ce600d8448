/*
 * Reads a course's XML and turns it away unless its elements, attributes and values fit the tables
 * below. Load opens the document, checks each element in document order and throws at the first
 * fault, then checks the rules that concern the whole course. The small parsers Lanes, Pair and
 * Number do no checking of their own and rely on Load having run first. Faults are thrown as
 * CourseException with a line number; Read adds that line to failures from code that knows only
 * the element's content.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>Reads course files: which elements and attributes there are, and how places and lanes are written.</summary>
internal static partial class CourseFile
{
    /// <summary>
    /// Attribute names are separated by spaces: those that must be there, then those that may be. A
    /// new attribute that holds a number or one of a few words must also go into s_numbers or
    /// s_words, or any value passes.
    /// </summary>
    private static readonly Dictionary<string, (string Needed, string Possible)> s_elements = new()
    {
        ["Course"] = ("name scene zone difficulty", "surface hills"),
        ["Road"] = ("", ""),
        ["Point"] = ("at", "name radius turn height bank"),
        ["Level"] = ("at height", ""),
        ["Fork"] = ("name from to lanes", "radius shortcut"),
        ["Jump"] = ("at length", "on"),
        ["Stretch"] = ("from to", "on lanes surface sides deck plants"),
        ["Boxes"] = ("at lanes", "on"),
        ["Rings"] = ("at lanes", "on end count rise"),
        ["Pads"] = ("at lanes", "on"),
        ["Gates"] = ("at lanes", "on"),
        ["Obstacles"] = ("at lanes model", "on walk"),
        ["SetPieces"] = ("at lanes model", "on"),
        ["Lesson"] = ("at action", "element"),
        ["Only"] = ("for", ""),
        ["Hill"] = ("at radius height", ""),
        ["Landmark"] = ("at", "height turn scale"),
        ["Thing"] = ("model", "place at from to every side away on height turn scale"),
        ["Ride"] = ("model speed", "scale returns"),
        ["Conveyor"] = ("model speed every", "scale"),
        ["Via"] = ("", "place at height"),
    };

    /// <summary>
    /// Attributes that hold exactly one finite number. "at" is not here because its form depends on
    /// the element; IsValue deals with it.
    /// </summary>
    private static readonly string[] s_numbers = ["radius", "turn", "height", "bank", "length", "hills", "plants", "end", "count", "walk", "away", "every", "scale", "speed", "rise"];

    /// <summary>
    /// Words are compared with their case, so "easy" is refused. The surfaces come from the enum
    /// itself, so Enum.Parse knows each one admitted here.
    /// </summary>
    private static readonly Dictionary<string, string[]> s_words = new()
    {
        ["difficulty"] = ["Easy", "Medium", "Hard"],
        ["surface"] = Enum.GetNames<TrackSurfaceTypes>(),
        ["sides"] = ["kerb", "wall", "rail", "open"],
        ["side"] = ["left", "right", "both", "over"],
        ["shortcut"] = ["true", "false"],
        ["returns"] = ["true", "false"],
    };

    /// <summary>Loads a file and refuses words and values that no course knows.</summary>
    public static XElement Load(string path)
    {
        XElement root = Open(path);
        foreach (XElement element in root.DescendantsAndSelf())
        {
            if (!s_elements.TryGetValue(element.Name.LocalName, out (string Needed, string Possible) words))
            {
                throw new CourseException($"there is no element {element.Name.LocalName}", LineOf(element));
            }
            // Empty entries must go from the needed names, or a Road, which needs nothing, would
            // be told that it lacks an attribute without a name.
            string[] needed = words.Needed.Split(' ', StringSplitOptions.RemoveEmptyEntries), possible = words.Possible.Split(' ');
            string[] present = [.. element.Attributes().Select(attribute => attribute.Name.LocalName)];
            if (needed.Except(present).FirstOrDefault() is { } missing)
            {
                throw new CourseException($"{element.Name.LocalName} lacks {missing}", LineOf(element));
            }
            if (present.Except(needed).Except(possible).FirstOrDefault() is { } unknown)
            {
                throw new CourseException($"{element.Name.LocalName} has no {unknown}", LineOf(element));
            }
            if (element.Attributes().FirstOrDefault(attribute => !IsValue(element.Name.LocalName, attribute.Name.LocalName, attribute.Value)) is { } wrong)
            {
                throw new CourseException($"{element.Name.LocalName} cannot have {wrong}", LineOf(element));
            }
        }
        if (root.Element("Road") is not { } road || root.Element("Landmark") is null)
        {
            throw new CourseException("a course has a Road and a Landmark", LineOf(root));
        }
        // The cast cannot meet a missing "at", since the loop above has demanded one of each
        // Point.
        string[] corners = [.. road.Elements("Point").Select(point => (string)point.Attribute("at")!)];
        return corners.Distinct().Count() == corners.Length && corners.Length > 2 ? root : throw new CourseException("a road has three points or more, each at a place of its own", LineOf(road));
    }

    /// <summary>Reads an element; what is wrong with it is told with its line.</summary>
    public static T Read<T>(XElement element, Func<XElement, T> read)
    {
        try
        {
            return read(element);
        }
        catch (CourseException failure)
        {
            // Only the message is kept. RoadFork, for one, throws without a line, and this puts in
            // the element's; in nested calls the outermost element's line wins. Other exceptions
            // pass through.
            throw new CourseException(failure.Message, LineOf(element));
        }
    }

    private static XElement Open(string path)
    {
        try
        {
            // Without SetLineInfo, LineOf would give 0 for every element.
            return XDocument.Load(path, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException failure)
        {
            throw new CourseException(failure.Message, failure.LineNumber);
        }
    }

    private static int LineOf(XElement element) => ((IXmlLineInfo)element).LineNumber;

    /// <summary>
    /// The first arm that fits decides. The pattern alone would let "4-2" through, but it yields no
    /// lanes, so the count refuses it. Names in neither table, such as "model" or "from", take any
    /// text here.
    /// </summary>
    private static bool IsValue(string element, string name, string value) => name switch
    {
        "lanes" => LanesPattern().IsMatch(value) && Lanes(value).Count > 0,
        "place" => IsNumbers(value, 2),
        "at" when element is "Point" or "Hill" or "Landmark" => IsNumbers(value, 2),
        _ when s_numbers.Contains(name) => IsNumbers(value, 1),
        _ => !s_words.TryGetValue(name, out string[]? words) || words.Contains(value),
    };

    /// <summary>
    /// TryParse also accepts NaN and infinity, so IsFinite has to refuse them.
    /// </summary>
    private static bool IsNumbers(string text, int count) =>
        text.Split(' ', StringSplitOptions.RemoveEmptyEntries) is var parts && parts.Length == count
        && Array.TrueForAll(parts, part => double.TryParse(part, CultureInfo.InvariantCulture, out double number) && double.IsFinite(number));

    [GeneratedRegex("^ *[1-5](-[1-5])?( +[1-5](-[1-5])?)* *$")]
    private static partial Regex LanesPattern();

    /// <summary>Reads "2-4" or "1 3 5".</summary>
    public static List<int> Lanes(string text)
    {
        var lanes = new List<int>();
        foreach (string part in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] ends = part.Split('-');
            // A single number is both first and last, so "3" gives 3 to 3.
            int first = int.Parse(ends[0], CultureInfo.InvariantCulture), last = int.Parse(ends[^1], CultureInfo.InvariantCulture);
            // A falling range would give Enumerable.Range a negative count, which throws; it adds
            // nothing instead. Lanes stay in written order, and RoadFork takes the first and last
            // of the list as the outer ones.
            lanes.AddRange(Enumerable.Range(first, Math.Max(0, last - first + 1)));
        }
        return lanes;
    }

    /// <summary>
    /// Needs at least two numbers in the text, as IsNumbers with a count of 2 ensures.
    /// </summary>
    public static (double X, double Z) Pair(string text)
    {
        string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return (double.Parse(parts[0], CultureInfo.InvariantCulture), double.Parse(parts[1], CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// The fallback serves only an absent attribute; one that is present must parse.
    /// </summary>
    public static double Number(XElement element, string attribute, double otherwise) =>
        (string?)element.Attribute(attribute) is { } text ? double.Parse(text, CultureInfo.InvariantCulture) : otherwise;
}
