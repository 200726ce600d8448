using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Corvane.Race.Track;

/// <summary>
/// A course with its roads built from its file. Places are a road ("" is the main one) and a distance on it.
/// x points right, z north; lane 1 is the leftmost, lane 3 runs on the drawn line.
/// </summary>
public sealed partial class Course
{
    public const double LaneWidth = 3;
    public const int LaneCount = 5;

    /// <summary>The first chunk begins this far before the finish line.</summary>
    public const double RunUp = 30;

    /// <summary>A lane that ends merges into its neighbour over this length.</summary>
    private const double Taper = 40;

    /// <summary>A jump: road that rises before the lip, road that takes the landing, and between them the curve of a kart at usual speed.</summary>
    private const double Ramp = 24;
    private const double Landing = 40;
    private const double FlightGravity = 24;
    private const double FlightSpeed = 50;

    private static readonly string[] s_rowKinds = ["Boxes", "Rings", "Pads", "Gates", "Obstacles", "SetPieces"];

    private readonly Dictionary<string, List<(double Start, double End, IReadOnlyList<int> Lanes)>> m_narrow = [];
    private readonly Dictionary<string, Edges> m_edges = [];
    private readonly XElement[] m_things;

    public Course(string path)
    {
        XElement root = CourseFile.Load(path);
        Name = (string)root.Attribute("name")!;
        Scene = (string)root.Attribute("scene")!;
        Zone = (string)root.Attribute("zone")!;
        Difficulty = (string)root.Attribute("difficulty")!;
        Surface = (string?)root.Attribute("surface") ?? "Tarmac";
        Roughness = CourseFile.Number(root, "hills", 4);
        Main = new RoadLine([.. root.Element("Road")!.Elements("Point").Select(point => new RoadPoint(point))], closed: true);
        Roads[""] = Main;
        Main.Grade(root.Elements("Level").Select(level => (Wrap(CourseFile.Read(level, element => Place((string)element.Attribute("at")!))), CourseFile.Number(level, "height", 0))));
        foreach (XElement element in root.Elements("Fork"))
        {
            RoadFork fork = CourseFile.Read(element, one => new RoadFork(this, one));
            Forks.Add(fork);
            Roads[fork.Name] = fork.Line;
        }
        Jumps = [.. root.Elements("Jump").Select(jump => CourseFile.Read(jump, BuildJump))];
        Stretches = [.. root.Elements("Stretch").Select(stretch => CourseFile.Read(stretch, ReadStretch))];
        Rows = [.. root.Elements("Only").Prepend(root).SelectMany(parent => parent.Elements()
            .Where(element => s_rowKinds.Contains(element.Name.LocalName)).Select(element => CourseFile.Read(element, row => ReadRow(row, (string?)parent.Attribute("for")))))];
        Lessons = [.. root.Elements("Lesson").Select(lesson => CourseFile.Read(lesson, one => (Place((string)one.Attribute("at")!), (string)one.Attribute("action")!, (string?)one.Attribute("element") ?? "")))];
        Hills = [.. root.Elements("Hill").Select(hill => (CourseFile.Pair((string)hill.Attribute("at")!), CourseFile.Number(hill, "radius", 0), CourseFile.Number(hill, "height", 0)))];
        Landmark = ReadLandmark(root.Element("Landmark")!);
        m_things = [.. root.Elements("Thing")];
        Rides = [.. root.Elements("Ride").Concat(root.Elements("Conveyor")).Select(ride => CourseFile.Read(ride, ReadRide))];
        Survey();
    }

    public string Name { get; }
    public string Scene { get; }
    public string Zone { get; }
    public string Difficulty { get; }
    public string Surface { get; }

    /// <summary>How high the hills of the land beside the road are, in metres.</summary>
    public double Roughness { get; }

    public RoadLine Main { get; }

    /// <summary>All roads by name, the main one as "".</summary>
    public Dictionary<string, RoadLine> Roads { get; } = [];

    public List<RoadFork> Forks { get; } = [];

    /// <summary>Where karts fly: there is no road below them.</summary>
    public IReadOnlyList<RoadSpan> Jumps { get; }

    public IReadOnlyList<RoadStretch> Stretches { get; }

    public IReadOnlyList<RoadRow> Rows { get; }

    /// <summary>Places of the main road at which the tutorial hears of the player, and the name that such a place has until the player has passed it.</summary>
    public IReadOnlyList<(double Distance, string Action, string Element)> Lessons { get; }

    public IReadOnlyList<((double X, double Z) Place, double Radius, double Height)> Hills { get; }

    public Landmark Landmark { get; }

    public IReadOnlyList<Ride> Rides { get; }

    /// <summary>How far right of the drawn line a lane runs.</summary>
    public static double Slot(double lane) => (lane - ((LaneCount + 1) / 2.0)) * LaneWidth;

    /// <summary>Reads "organ+40", "organ" or "40" as a distance on a road.</summary>
    public double Place(string text, string road = "")
    {
        RoadLine line = Line(road);
        Match match = PlacePattern().Match(text.Replace(" ", "", StringComparison.Ordinal));
        string mark = match.Groups[1].Value;
        if (!match.Success || (mark.Length > 0 && !line.Marks.ContainsKey(mark)))
        {
            throw new CourseException($"there is no place '{text}'");
        }
        return line.Marks.GetValueOrDefault(mark) + (match.Groups[2].Success ? double.Parse(match.Groups[2].Value, CultureInfo.InvariantCulture) : 0);
    }

    private RoadLine Line(string road) => Roads.GetValueOrDefault(road) ?? throw new CourseException($"there is no fork {road}");

    /// <summary>Metres after a place on the lap, or before it if negative.</summary>
    public double Since(double s, double start)
    {
        double half = Main.Length / 2;
        return Mod(s - start + half, Main.Length) - half;
    }

    /// <summary>Whether a place lies in one of some parts of roads.</summary>
    public bool IsWithin(IEnumerable<RoadSpan> spans, string road, double s)
    {
        foreach (RoadSpan span in spans)
        {
            if (span.Road == road && Mod(s - span.Start, Main.Length) < span.End - span.Start)
            {
                return true;
            }
        }
        return false;
    }

    /// <summary>How far right of the line a lane runs: its slot, or nearer where the road narrows.</summary>
    public double Offset(string road, int lane, double s)
    {
        double result = Slot(lane);
        foreach ((double start, double end, IReadOnlyList<int> lanes) in m_narrow[road])
        {
            int edge = Math.Min(Math.Max(lane, lanes[0]), lanes[^1]);
            if (edge != lane)
            {
                double taper = Taper * (lane > edge ? LaneCount - lanes[^1] : lanes[0] - 1), after = Since(s, start);
                result += (Slot(edge) - Slot(lane)) * Curves.Smooth(Math.Min(after + taper, end - start + taper - after) / taper);
            }
        }
        return result;
    }

    /// <summary>The first and the last lane that exist at a place.</summary>
    public (int First, int Last) Lanes(string road, double s)
    {
        Edges edges = m_edges[road];
        int i = (int)(Mod(Math.Round(s / Roads[road].Step), edges.First.Length) + .5) % edges.First.Length;
        return (edges.First[i], edges.Last[i]);
    }

    /// <summary>How far right of the line the road's left and right edge lie.</summary>
    public (double Left, double Right) EdgesAt(string road, double s) => (Roads[road].At(m_edges[road].Left, s), Roads[road].At(m_edges[road].Right, s));

    /// <summary>Where everything in a row stands.</summary>
    public IEnumerable<RoadFrame> Stand(RoadRow row)
    {
        double above = row.Kind switch { "Rings" => 1, "Boxes" => 1.35, _ => 0 };
        RoadLine line = Roads[row.Road];
        if (row.Kind != "Rings")
        {
            return row.Lanes.Select(lane => line.Frame(row.Distance, Offset(row.Road, lane, row.Distance), above));
        }
        double start = Slot(row.Lanes[0]), end = Slot(row.EndLane), spacing = Settings.Instance.Spacing, middle = spacing * (row.Count - 1) / 2;
        return Enumerable.Range(0, row.Count).Select(i => line.Frame(
            row.Distance + (i * spacing),
            start + ((end - start) * Curves.Smooth((double)i / Math.Max(1, row.Count - 1))),
            above + (row.Rise > 0 ? LightWeightRingStreak.RingArcOffset((float)FlightSpeed, (float)(middle / FlightSpeed), (float)Math.Abs((i * spacing) - middle), (float)row.Rise) : 0)));
    }

    /// <summary>Everything placed by hand. Beside a road things turn their back to the land.</summary>
    public IEnumerable<SceneryThing> Scenery() => m_things.SelectMany(thing => CourseFile.Read(thing, one => Stand(one).ToList()));

    private IEnumerable<SceneryThing> Stand(XElement thing)
    {
        string model = (string)thing.Attribute("model")!, road = (string?)thing.Attribute("on") ?? "";
        double turn = CourseFile.Number(thing, "turn", 0) * Math.PI / 180, height = CourseFile.Number(thing, "height", 0), scale = CourseFile.Number(thing, "scale", 1);
        if ((string?)thing.Attribute("place") is { } place)
        {
            (double x, double z) = CourseFile.Pair(place);
            yield return new SceneryThing(model, x, z, turn, height, scale);
            yield break;
        }
        RoadLine line = Line(road);
        double away = CourseFile.Number(thing, "away", 3), every = CourseFile.Number(thing, "every", 1e6);
        double start = Place((string?)thing.Attribute("from") ?? (string?)thing.Attribute("at") ?? "", road);
        double end = Place((string?)thing.Attribute("to") ?? (string?)thing.Attribute("at") ?? "", road);
        if (every <= 0)
        {
            throw new CourseException($"nothing can stand every {every} m");
        }
        int[] sides = (string?)thing.Attribute("side") switch { "left" => [-1], "right" => [1], "both" => [-1, 1], _ => [0] };
        for (double s = start; s < end + .1; s += every)
        {
            foreach (int side in sides)
            {
                (double left, double right) = EdgesAt(road, s);
                RoadFrame frame = line.Frame(s, side switch { < 0 => left - away, > 0 => right + away, _ => 0 });
                double heading = Math.Atan2(frame.Forward.X, frame.Forward.Z) + (side * Math.PI / 2) + turn;
                yield return new SceneryThing(model, frame.Position.X, frame.Position.Z, heading, height, scale);
            }
        }
    }

    internal static double Mod(double value, double length) => value - (Math.Floor(value / length) * length);

    internal IReadOnlyList<(double Start, double End, IReadOnlyList<int> Lanes)> NarrowParts(string road) => m_narrow[road];

    private double Wrap(double s) => Mod(s, Main.Length);

    private RoadStretch ReadStretch(XElement element)
    {
        string road = (string?)element.Attribute("on") ?? "";
        double start = Place((string)element.Attribute("from")!, road), end = Place((string)element.Attribute("to")!, road);
        return new RoadStretch(road, start, end > start ? end : end + Main.Length,
            (string?)element.Attribute("lanes") is { } lanes ? CourseFile.Lanes(lanes) : null, (string?)element.Attribute("surface"),
            (string?)element.Attribute("sides"), (string?)element.Attribute("deck"), CourseFile.Number(element, "plants", 1));
    }

    private RoadRow ReadRow(XElement element, string? only)
    {
        string road = (string?)element.Attribute("on") ?? "";
        List<int> lanes = CourseFile.Lanes((string)element.Attribute("lanes")!);
        return new RoadRow(element.Name.LocalName, road, Place((string)element.Attribute("at")!, road), lanes,
            (int)CourseFile.Number(element, "end", lanes[0]), (int)CourseFile.Number(element, "count", 8),
            (string?)element.Attribute("model"), CourseFile.Number(element, "walk", 0), CourseFile.Number(element, "rise", 0), only);
    }

    private Ride ReadRide(XElement element)
    {
        (double X, double Z, double Height)[] stops = [.. element.Elements("Via").Select(via => CourseFile.Read(via, ReadStop))];
        bool returns = (string?)element.Attribute("returns") == "true";
        double every = CourseFile.Number(element, "every", 0);
        int fewest = returns || every > 0 ? 2 : 3;
        return stops.Distinct().Count() < fewest ? throw new CourseException($"such a way leads through {fewest} places or more")
            : new Ride((string)element.Attribute("model")!, (float)CourseFile.Number(element, "scale", 1), (float)CourseFile.Number(element, "speed", 0), returns, (float)every, stops);
    }

    private (double X, double Z, double Height) ReadStop(XElement element)
    {
        double height = CourseFile.Number(element, "height", 0);
        if ((string?)element.Attribute("place") is { } place)
        {
            (double x, double z) = CourseFile.Pair(place);
            return (x, z, height);
        }
        double s = Place((string?)element.Attribute("at") ?? "");
        return (Main.X(s), Main.Z(s), height);
    }

    private static Landmark ReadLandmark(XElement element)
    {
        (double x, double z) = CourseFile.Pair((string)element.Attribute("at")!);
        return new Landmark(x, z, CourseFile.Number(element, "height", 0), CourseFile.Number(element, "turn", 0), CourseFile.Number(element, "scale", 1));
    }

    /// <summary>Bends a ramp, a flight and a landing into the road's height.</summary>
    private RoadSpan BuildJump(XElement element)
    {
        string road = (string?)element.Attribute("on") ?? "";
        double length = CourseFile.Number(element, "length", 0), lip = Place((string)element.Attribute("at")!, road);
        RoadLine line = Line(road);
        double start = lip - Ramp, end = lip + length + Landing, reach = end - start;
        double before = line.HeightAt(start), after = line.HeightAt(end);
        double up = line.HeightAt(start + .5) - line.HeightAt(start - .5), down = line.HeightAt(end + .5) - line.HeightAt(end - .5);
        double fall = FlightGravity * length / (FlightSpeed * FlightSpeed);
        double kick = (after - before + ((length + Landing) * fall / 2) - (((Ramp * up) + (Landing * down)) / 2)) / (length + ((Ramp + Landing) / 2));
        double[] t = Curves.Spread(0, reach, 2000);
        double[] arc = Curves.RunningSum(t, [.. t.Select(at => Curves.Interpolate(at, [0, Ramp, Ramp + length, reach], [up, kick, kick - fall, down]))]);
        for (int i = 0; i < line.Count; i++)
        {
            double s = Mod((i * line.Step) - start, Main.Length);
            if (s <= reach)
            {
                line.Height[i] = before + Curves.Interpolate(s, t, arc);
            }
        }
        return new RoadSpan(road, lip, lip + length);
    }

    /// <summary>Finds the first and last lane and both edges of every road at every step.</summary>
    private void Survey()
    {
        foreach (string road in Roads.Keys)
        {
            m_narrow[road] = [.. Stretches.Where(stretch => stretch.Road == road && stretch.Lanes is not null).Select(stretch => (stretch.Start, stretch.End, stretch.Lanes!))];
        }
        foreach ((string road, RoadLine line) in Roads)
        {
            RoadFork? own = Forks.Find(fork => fork.Name == road);
            List<(double Start, double End, IReadOnlyList<int> Lanes)> fewer = [.. m_narrow[road]];
            if (own is null)
            {
                fewer.AddRange(Forks.Select(fork => (fork.Start + fork.Part, fork.End - fork.Join, fork.Stay)));
            }
            var edges = new Edges(line.Count);
            for (int i = 0; i < line.Count; i++)
            {
                double s = i * line.Step;
                (int first, int last) = own is null ? (1, LaneCount) : (own.Lanes[0], own.Lanes[^1]);
                foreach ((double start, double end, IReadOnlyList<int> some) in fewer)
                {
                    if (Mod(s - start, Main.Length) < end - start)
                    {
                        (first, last) = (Math.Max(first, some[0]), Math.Min(last, some[^1]));
                    }
                }
                (edges.First[i], edges.Last[i]) = (first, last);
                edges.Left[i] = Offset(road, first, s) - (LaneWidth / 2);
                edges.Right[i] = Offset(road, last, s) + (LaneWidth / 2);
            }
            m_edges[road] = edges;
        }
    }

    [GeneratedRegex(@"^([A-Za-z_]\w*)?([+-]?[\d.]+)?$")]
    private static partial Regex PlacePattern();

    private sealed class Edges(int count)
    {
        public int[] First { get; } = new int[count];
        public int[] Last { get; } = new int[count];
        public double[] Left { get; } = new double[count];
        public double[] Right { get; } = new double[count];
    }
}
