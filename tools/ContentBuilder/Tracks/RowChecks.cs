using Corvane.Race.Track;

namespace ContentBuilder.Tracks;

/// <summary>What stands on the road leaves room, can be seen in time, and does not send karts into the next thing.</summary>
internal sealed class RowChecks(Course course, Func<string, double, string> where)
{
    private const int FewestPads = 2;

    public IEnumerable<string> Run() => course.Rows.SelectMany(Check).Concat(CheckPads());

    private IEnumerable<string> CheckPads() => course.Rows.Count(row => row is { Kind: "Pads", Road: "", Only: null }) is var rows && rows < FewestPads
        ? [$"{rows} rows of dash pads for all on the main road, at least {FewestPads}"] : [];

    private IEnumerable<string> Check(RoadRow row)
    {
        string place = $"{row.Kind} at {where(row.Road, row.Distance)}";
        (int first, int last) = course.Lanes(row.Road, row.Distance);
        if (row.Lanes.Any(lane => lane < first || lane > last))
        {
            yield return $"{place}: there are only lanes {first} to {last}";
        }
        if (row.IsInNobodysWay)
        {
            yield break;
        }
        if (course.IsWithin(course.Jumps.Select(jump => jump with { Start = jump.Start - 5, End = jump.End + 15 }), row.Road, row.Distance))
        {
            yield return $"{place}: a jump passes over it";
        }
        int lanes = last - first + 1;
        if (row.Kind == "Obstacles" && row.Walk == 0 && lanes - row.Lanes.Count < Math.Min(2, lanes - 1))
        {
            yield return $"{place}: leaves too little room";
        }
        foreach (RoadRow other in course.Rows.Where(other => other != row && !other.IsInNobodysWay && StandInLine(row, other)))
        {
            double gap = course.Since(other.Distance, row.Distance);
            if (row.Kind == "Pads" && other.Kind == "Obstacles" && gap is > 0 and < 50)
            {
                yield return $"{place}: sends karts into the obstacle {gap:F0} m on";
            }
            else if (other.Kind == "Obstacles" && gap is > -30 and < 0)
            {
                yield return $"{place}: hidden behind the obstacle {-gap:F0} m before it";
            }
            else if (gap is >= 0 and < 8)
            {
                yield return $"{place}: stands in the row {gap:F0} m on";
            }
        }
    }

    /// <summary>Whether two rows share a lane in some race.</summary>
    private static bool StandInLine(RoadRow row, RoadRow other) =>
        row.Road == other.Road && row.Lanes.Intersect(other.Lanes).Any() && (row.Only == other.Only || row.Only is null || other.Only is null);
}
