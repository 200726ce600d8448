using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Corvane.Race.Track;

/// <summary>A part of a road that differs from the rest: fewer lanes, another surface, other sides or a deck.</summary>
public sealed record RoadStretch(string Road, double Start, double End, IReadOnlyList<int>? Lanes, string? Surface, string? Sides, string? Deck, double Plants)
    : RoadSpan(Road, Start, End);
