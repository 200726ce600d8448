using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Corvane.Race.Track;

/// <summary>A part of a road between two distances.</summary>
public record RoadSpan(string Road, double Start, double End);
