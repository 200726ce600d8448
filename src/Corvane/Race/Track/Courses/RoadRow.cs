using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Corvane.Race.Track;

/// <summary>A row of things on the road: boxes, rings, pads, gates, obstacles, or places where the scenery stirs.</summary>
/// <param name="Rise">How high the middle of a file of rings hangs over the road, out of reach without a magnet.</param>
public sealed record RoadRow(string Kind, string Road, double Distance, IReadOnlyList<int> Lanes, int EndLane, int Count, string? Model, double Walk, double Rise, string? Only)
{
    /// <summary>Whether karts need no room for it.</summary>
    public bool IsInNobodysWay => Kind is "Rings" or "SetPieces";
}
