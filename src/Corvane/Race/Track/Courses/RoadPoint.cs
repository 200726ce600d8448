using System.Globalization;
using System.Xml.Linq;

namespace Corvane.Race.Track;

/// <summary>A corner of a road as it is drawn: the road goes straight from corner to corner and bends there.</summary>
internal sealed class RoadPoint
{
    public RoadPoint(double x, double z) => (X, Z) = (x, z);

    public RoadPoint(XElement element)
    {
        Name = (string?)element.Attribute("name");
        (X, Z) = CourseFile.Pair((string)element.Attribute("at")!);
        Radius = Number(element, "radius");
        Turn = Number(element, "turn");
        Height = Number(element, "height");
        Bank = Number(element, "bank");
    }

    public string? Name { get; }
    public double X { get; }
    public double Z { get; }
    public double? Radius { get; init; }

    /// <summary>Degrees, when the road takes the long way round or turns more than once.</summary>
    public double? Turn { get; }
    public double? Height { get; }
    public double? Bank { get; }

    /// <summary>Metres along the road, known once the line is drawn.</summary>
    public double Distance { get; set; }

    private static double? Number(XElement element, string attribute) =>
        (string?)element.Attribute(attribute) is { } text ? double.Parse(text, CultureInfo.InvariantCulture) : null;
}
