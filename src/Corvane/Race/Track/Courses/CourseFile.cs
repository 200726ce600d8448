using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Corvane.Race.Track.Courses;

/// <summary>Reads course files: which elements and attributes there are, and how places and lanes are written.</summary>
internal static class CourseFile
{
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
        ["Rings"] = ("at lanes", "on end count"),
        ["Pads"] = ("at lanes", "on"),
        ["Gates"] = ("at lanes", "on"),
        ["Obstacles"] = ("at lanes model", "on walk"),
        ["Only"] = ("for", ""),
        ["Hill"] = ("at radius height", ""),
        ["Landmark"] = ("at", "height turn scale"),
        ["Thing"] = ("model", "place at from to every side away on height turn scale"),
    };

    /// <summary>Loads a file and refuses words that no course knows.</summary>
    public static XElement Load(string path)
    {
        XElement root = XDocument.Load(path, LoadOptions.SetLineInfo).Root!;
        foreach (XElement element in root.DescendantsAndSelf())
        {
            string where = $"line {((IXmlLineInfo)element).LineNumber}";
            if (!s_elements.TryGetValue(element.Name.LocalName, out (string Needed, string Possible) words))
            {
                throw new CourseException($"{where}: there is no element {element.Name.LocalName}");
            }
            string[] needed = words.Needed.Split(' ', StringSplitOptions.RemoveEmptyEntries), possible = words.Possible.Split(' ');
            string[] present = [.. element.Attributes().Select(attribute => attribute.Name.LocalName)];
            if (needed.Except(present).FirstOrDefault() is { } missing)
            {
                throw new CourseException($"{where}: {element.Name.LocalName} lacks {missing}");
            }
            if (present.Except(needed).Except(possible).FirstOrDefault() is { } unknown)
            {
                throw new CourseException($"{where}: {element.Name.LocalName} has no {unknown}");
            }
        }
        return root;
    }

    /// <summary>Reads "2-4" or "1 3 5".</summary>
    public static List<int> Lanes(string text)
    {
        var lanes = new List<int>();
        foreach (string part in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] ends = part.Split('-');
            int first = int.Parse(ends[0], CultureInfo.InvariantCulture), last = int.Parse(ends[^1], CultureInfo.InvariantCulture);
            lanes.AddRange(Enumerable.Range(first, last - first + 1));
        }
        return lanes;
    }

    public static (double X, double Z) Pair(string text)
    {
        string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return (double.Parse(parts[0], CultureInfo.InvariantCulture), double.Parse(parts[1], CultureInfo.InvariantCulture));
    }

    public static double Number(XElement element, string attribute, double otherwise) =>
        (string?)element.Attribute(attribute) is { } text ? double.Parse(text, CultureInfo.InvariantCulture) : otherwise;
}
