using System.Numerics;
using Corvane.Race.Track;

namespace ContentBuilder.Tracks;

/// <summary>Tells what is wrong with a course, in sentences that name the place: lanes that do not run on, roads too near, bends that nobody can take.</summary>
internal sealed class CourseChecks(Course course)
{
    /// <summary>Metres a second of a kart without boosts.</summary>
    public const double Speed = 50;

    /// <summary>Degrees a second that a kart can turn, by steering and by drifting.</summary>
    public const double Steer = 45;
    public const double Drift = 74;

    private const double ShortestLap = 35;
    private const double LongestLap = 55;
    private const double Clearance = 8;
    private const double RampLength = 26;
    private const double LandingLength = 42;

    /// <summary>The main road and the ways through its forks.</summary>
    public IReadOnlyList<Route> Routes { get; } = [.. course.Forks.Prepend(null).Select(fork => new Route(course, fork))];

    private double SteepestGradient => course.Difficulty switch { "Easy" => 0.10, "Medium" => 0.14, _ => 0.16 };

    private double SharpestTurning => course.Difficulty switch { "Easy" => Steer, "Medium" => 0.75 * Drift, _ => Drift };

    public IEnumerable<string> Run() =>
        [.. CheckLanes(), .. CheckForks(), .. new CrossingChecks(course, Clearance, Where).Run(), .. CheckHeights(), .. CheckJumps(), .. CheckLaps(), .. CheckLandmark(), .. new RowChecks(course, Where).Run(), .. CheckScenery()];

    /// <summary>A place as a person would write it: "organ+40".</summary>
    private string Where(string road, double s)
    {
        Dictionary<string, double> marks = course.Roads[road].Marks;
        (string name, double at) = marks.Count == 0 ? ("", 0) : marks.Select(mark => (mark.Key, mark.Value)).MinBy(mark => Math.Abs(course.Since(s, mark.Value)));
        return $"{name}{course.Since(s, at):+0;-0;+0}{(road.Length > 0 ? $" on {road}" : "")}";
    }

    private IEnumerable<string> CheckLanes()
    {
        RuntimeTrackPiece[] pieces = CoursePieces.Build(course);
        foreach (RuntimeTrackPiece piece in pieces)
        {
            LightWeightKnot end = piece.Spline.Knots[^1], begin = pieces[piece.NextPieceID].Spline.Knots[0];
            if (Vector3.Distance(end.Transform.Location, begin.Transform.Location) > 0.05f || Vector3.Dot(end.Transform.Forwards, begin.Transform.Forwards) < MathF.Cos(2 * MathF.PI / 180))
            {
                yield return $"piece {piece.Identifier} at {end.Transform.Location}: its lane does not run on smoothly";
            }
        }
        foreach ((string road, RoadLine line) in course.Roads)
        {
            (double tightest, double at) = Steps(line).Select(s => (InnerRadius(road, line, s), s)).Min();
            if (tightest < 25)
            {
                yield return $"{Where(road, at)}: the inner edge turns with a radius of {tightest:F0} m, at least 25";
            }
        }
    }

    private double InnerRadius(string road, RoadLine line, double s)
    {
        double curvature = line.Curvature(s);
        (double left, double right) = course.EdgesAt(road, s);
        return (1 / Math.Max(Math.Abs(curvature), 1e-6)) - (curvature > 0 ? right : -left);
    }

    /// <summary>Distances to the finish must agree through forks, since they give the racers' places.</summary>
    private IEnumerable<string> CheckForks() => course.Forks.Select(fork => (fork.Name, Longer: Math.Abs(fork.Line.Length - (fork.End - fork.Start)))).Where(fork => fork.Longer > 20)
        .Select(fork => $"fork {fork.Name}: one way is {fork.Longer:F0} m longer than the other, at most 20");

    private IEnumerable<string> CheckHeights()
    {
        RoadSpan[] ramps = [.. course.Jumps.Select(jump => jump with { Start = jump.Start - RampLength, End = jump.End + LandingLength })];
        foreach ((string road, RoadLine line) in course.Roads)
        {
            (float lowest, double lowestAt) = Steps(line).Select(s => (LowerEdge(road, line, s), s)).Min();
            if (lowest < -0.7f)
            {
                yield return $"{Where(road, lowestAt)}: the road's edge lies at {lowest:F1} m, which may be under water";
            }
            double[] calm = [.. Steps(line).Where(s => !course.IsWithin(ramps, road, s) && (line.Closed || (s > 2 && s < line.Length - 2)))];
            double slope(double s) => (line.HeightAt(s + 1) - line.HeightAt(s - 1)) / 2;
            foreach ((Func<double, double> value, double most, string what) in ((Func<double, double>, double, string)[])[
                (slope, SteepestGradient, "gradient"),
                (s => (slope(s + 1) - slope(s - 1)) / 2 * Speed * Speed, 16, "crest or dip in m/s2"),
                (s => (line.BankAt(s + 1) - line.BankAt(s - 1)) / 2 * Speed * 180 / Math.PI, 40, "roll in degrees/s")])
            {
                double worst = calm.MaxBy(s => Math.Abs(value(s)));
                if (Math.Abs(value(worst)) > most)
                {
                    yield return $"{Where(road, worst)}: {what} {value(worst):F2}, at most {most}";
                }
            }
        }
    }

    private float LowerEdge(string road, RoadLine line, double s)
    {
        (double left, double right) = course.EdgesAt(road, s);
        return Math.Min(line.Frame(s, left).Position.Y, line.Frame(s, right).Position.Y);
    }

    private IEnumerable<string> CheckJumps()
    {
        foreach (RoadSpan jump in course.Jumps)
        {
            RoadLine line = course.Roads[jump.Road];
            string place = Where(jump.Road, jump.Start);
            if (Enumerable.Range(-15, (int)(jump.End - jump.Start) + 30).Any(s => Math.Abs(line.Curvature(jump.Start + s)) > 0.001))
            {
                yield return $"{place}: nobody can steer in the air, so the road must be straight from 15 m before a jump to 15 m after it";
            }
            double kick = line.HeightAt(jump.Start + 1) - line.HeightAt(jump.Start), land = line.HeightAt(jump.End) - line.HeightAt(jump.End - 1);
            if (kick is <= 0 or >= 0.4 || land < -0.5)
            {
                yield return $"{place}: the road would leave with a gradient of {kick:F2} and land with {land:F2}";
            }
        }
    }

    private IEnumerable<string> CheckLaps()
    {
        foreach (Route route in Routes)
        {
            string through = route.Via.Length > 0 ? $" through {route.Via}" : "";
            if (route.Sharpest() is var (road, s, turning) && turning > SharpestTurning)
            {
                yield return $"{Where(road, s)}: {turning:F0} degrees/s on the best line, at most {SharpestTurning:F0}";
            }
            foreach ((string name, Lap lap, double mostScraped) in ((string, Lap, double)[])[("racer", route.Racer, 0.5), ("learner", route.Learner, 1.5)])
            {
                if (lap.Scraped > mostScraped)
                {
                    yield return $"a {name} scrapes the edge for {lap.Scraped:F1} s a lap{through}";
                }
                if (lap.Time is < ShortestLap or > LongestLap)
                {
                    yield return $"a {name}'s lap takes {lap.Time:F1} s{through}, which should be {ShortestLap} to {LongestLap}";
                }
            }
        }
    }

    private IEnumerable<string> CheckLandmark()
    {
        RoadLine line = course.Main;
        double seen = Steps(line).Average(s =>
        {
            double x = course.Landmark.X - line.X(s), z = course.Landmark.Z - line.Z(s);
            bool ahead = Math.Abs(Math.IEEERemainder(Math.Atan2(x, z) - line.Heading(s), Math.Tau)) < 32 * Math.PI / 180;
            return ahead && (x * x) + (z * z) < 420 * 420 ? 1.0 : 0;
        });
        return seen < 0.12 ? [$"the landmark is ahead for only {seen:P0} of the lap, at least 12 %"] : [];
    }

    private IEnumerable<string> CheckScenery()
    {
        foreach (SceneryThing thing in course.Scenery())
        {
            foreach ((string road, RoadLine line) in course.Roads)
            {
                double nearest = Steps(line).MinBy(s => Math.Pow(thing.X - line.X(s), 2) + Math.Pow(thing.Z - line.Z(s), 2));
                (double sin, double cos) = Math.SinCos(line.Heading(nearest));
                double across = ((thing.X - line.X(nearest)) * cos) - ((thing.Z - line.Z(nearest)) * sin);
                (double left, double right) = course.EdgesAt(road, nearest);
                if (Math.Abs(across) > 0.1 && across > left - 1 && across < right + 1)
                {
                    yield return $"a {thing.Model} stands on the road at {Where(road, nearest)}";
                }
            }
        }
    }

    private static IEnumerable<double> Steps(RoadLine line) => Enumerable.Range(0, line.Count).Select(i => i * line.Step);
}
