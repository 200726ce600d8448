using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Corvane.Race.Track;

/// <summary>A row of things on the road: boxes, rings, pads, gates or obstacles.</summary>
public sealed record RoadRow(string Kind, string Road, double Distance, IReadOnlyList<int> Lanes, int EndLane, int Count, string? Model, double Walk, string? Only);
