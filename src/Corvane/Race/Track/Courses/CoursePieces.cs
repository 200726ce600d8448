/*
 * Turns a Course into a flat array of track pieces, linked by their index. CutRoads does the
 * groundwork: it cuts the main road into chunks, then each fork's own stretch, and links the lanes
 * from chunk to chunk. Only then can MakePiece run, because it reads the finished links and looks
 * up neighbours in the same chunk. DistancesFromEnd repeats the cutting, so its numbers come in
 * the same order as the pieces from Build. Throughout, the road named "" is the main road, and
 * places on a fork are measured along the fork's own line.
 */
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>Cuts a course into chunks and makes a track piece of each lane through each chunk, joined to those before, after and beside it.</summary>
public sealed class CoursePieces
{
    /// <summary>The usual length of a chunk.</summary>
    private const double ChunkLength = 60;

    /// <summary>The longest way between the knots of a lane.</summary>
    private const double KnotSpacing = 12;

    /// <summary>
    /// Spans no longer than this are dropped, and looking this far ahead of a knot tells what
    /// follows it.
    /// </summary>
    private const double Tiny = .01;

    private readonly Course m_course;
    /// <summary>
    /// A lane's index here is its Id, and so the index of its piece in the result.
    /// </summary>
    private readonly List<Lane> m_lanes = [];
    /// <summary>
    /// Lanes by number, one dictionary for each chunk. The main road's chunks come first, then
    /// those of each fork in turn.
    /// </summary>
    private readonly List<SortedDictionary<int, Lane>> m_chunks = [];
    /// <summary>
    /// Where each chunk begins on its own road, at the same index as in m_chunks.
    /// </summary>
    private readonly List<double> m_starts = [];

    private CoursePieces(Course course) => m_course = course;

    public static RuntimeTrackPiece[] Build(Course course)
    {
        var pieces = new CoursePieces(course);
        pieces.CutRoads();
        return [.. pieces.m_lanes.Select(pieces.MakePiece)];
    }

    /// <summary>Metres from the beginning of each piece to the finish line, along the main road. Forks are about as long.</summary>
    public static IEnumerable<double> DistancesFromEnd(Course course)
    {
        var pieces = new CoursePieces(course);
        pieces.CutRoads();
        // A fork's places count from its own beginning, so its Start is added. On a main road of
        // 1000, a piece 50 along a fork that starts at 300 has 650 to go. The first chunk begins
        // RunUp before the line and so has more than a full length.
        return pieces.m_lanes.Select(lane => course.Main.Length - lane.Parts[0].Start - (course.Forks.Find(fork => fork.Name == lane.Parts[0].Road)?.Start ?? 0));
    }

    private void CutRoads()
    {
        RoadLine main = m_course.Main;
        var places = new SortedSet<double> { 0, main.Length };              // measured from the beginning of chunk 0
        foreach ((double start, double end, IReadOnlyList<int> lanes) in m_course.NarrowParts(""))
        {
            // Cut gives a chunk the lanes found at its middle, so cuts are needed wherever lanes
            // may end or begin. With five lanes of which 3 and 4 go on, spare is 0, 2 and 1: cuts
            // fall at the start and 80 and 40 before it, and likewise after the end.
            foreach (int spare in (int[])[0, lanes[0] - 1, Course.LaneCount - lanes[^1]])
            {
                places.Add(Course.Mod(start - (40 * spare) + Course.RunUp, main.Length));
                places.Add(Course.Mod(end + (40 * spare) + Course.RunUp, main.Length));
            }
        }
        foreach (RoadFork fork in m_course.Forks)
        {
            // These need no wrapping, as RoadFork refuses a fork that passes the finish line.
            places.Add(fork.Start + fork.Part + Course.RunUp);
            places.Add(fork.End - fork.Join + Course.RunUp);
        }
        // Back to places on the road: chunk 0 begins at -RunUp, not at the line. The set has
        // already sorted the cuts and merged equal ones.
        Cut("", [.. places.Select(place => place - Course.RunUp)]);
        int around = m_chunks.Count;
        for (int i = 0; i < around; i++)
        {
            // The main road is closed, so its last chunk leads into its first.
            Join(m_chunks[i], m_chunks[(i + 1) % around]);
        }
        foreach (RoadFork fork in m_course.Forks)
        {
            // Both places were made cuts above, so a main chunk begins at each. The nearest start
            // is sought because adding and subtracting RunUp may round. Only the main chunks are
            // searched, as m_starts also holds those of earlier forks.
            int begins = Nearest(around, fork.Start + fork.Part), ends = Nearest(around, fork.End - fork.Join), first = m_chunks.Count;
            // Only the stretch clear of the main road becomes chunks of its own; PartsOfLane lays
            // the fork's two ends into main chunks.
            Cut(fork.Name, [fork.Part, fork.Line.Length - fork.Join]);
            for (int i = first; i < m_chunks.Count - 1; i++)
            {
                Join(m_chunks[i], m_chunks[i + 1]);
            }
            // Must come after the main road is joined, because it replaces the links given there:
            // a fork's lanes now lead onto the fork and not into the nearest lane that stays. The
            // last chunk in the list is this fork's, since Cut has just added it.
            Join(m_chunks[begins - 1], m_chunks[first], fork.Lanes);
            Join(m_chunks[^1], m_chunks[ends], fork.Lanes);
        }
    }

    private int Nearest(int count, double place) => Enumerable.Range(0, count).MinBy(i => Math.Abs(m_starts[i] - place));

    private void Cut(string road, double[] places)
    {
        for (int i = 0; i + 1 < places.Length; i++)
        {
            // Rounds to the nearest number of chunks, but makes at least one: 80 metres stay one
            // chunk, 100 become two of 50.
            int count = Math.Max(1, (int)Math.Round((places[i + 1] - places[i]) / ChunkLength));
            double[] stops = Curves.Spread(places[i], places[i + 1], count + 1);
            for (int j = 0; j < count; j++)
            {
                var chunk = new SortedDictionary<int, Lane>();
                (int first, int last) = m_course.Lanes(road, (stops[j] + stops[j + 1]) / 2);
                for (int lane = first; lane <= last; lane++)
                {
                    // Both counts are taken before the lane and its chunk are added, which makes
                    // them the indexes these will have.
                    var made = new Lane(m_lanes.Count, m_chunks.Count, lane, PartsOfLane(road, lane, stops[j], stops[j + 1]));
                    chunk.Add(lane, made);
                    m_lanes.Add(made);
                }
                m_chunks.Add(chunk);
                m_starts.Add(stops[j]);
            }
        }
    }

    /// <summary>A lane that ends runs into the nearest one that goes on; a new one comes out of its neighbour.</summary>
    private static void Join(SortedDictionary<int, Lane> before, SortedDictionary<int, Lane> after, IReadOnlyList<int>? lanes = null)
    {
        // Each direction is linked by itself, so links need not be mutual. If lanes 1 to 4 meet
        // lanes 2 to 4, lane 1 goes on into 2, while 2 still has 2 as its previous. Between
        // equally near lanes the lower number wins. Neither chunk may be empty.
        for (int lane = 1; lane <= Course.LaneCount; lane++)
        {
            if (lanes is not null && !lanes.Contains(lane))
            {
                continue;
            }
            if (before.TryGetValue(lane, out Lane? from))
            {
                from.Next = after[after.Keys.MinBy(other => Math.Abs(other - lane))];
            }
            if (after.TryGetValue(lane, out Lane? to))
            {
                to.Previous = before[before.Keys.MinBy(other => Math.Abs(other - lane))];
            }
        }
    }

    /// <summary>A lane between two places. Where a fork parts and joins, its lanes run on its own line already.</summary>
    private List<RoadSpan> PartsOfLane(string road, int lane, double start, double end)
    {
        var parts = new List<RoadSpan>();
        foreach (RoadFork fork in m_course.Forks.Where(fork => road.Length == 0 && fork.Lanes.Contains(lane)))
        {
            // The third number turns a place on the main road into one on the fork: Start becomes
            // 0 and End the fork's length. For a fork with Start 300 and Part 40, the span 280 to
            // 340 becomes 280 to 300 on the main road and 0 to 40 on the fork.
            foreach ((double first, double last, double shift) in ((double, double, double)[])[
                (fork.Start, fork.Start + fork.Part, -fork.Start), (fork.End - fork.Join, fork.End, fork.Line.Length - fork.End)])
            {
                double a = Math.Max(start, first), b = Math.Min(end, last);
                if (b - a > Tiny)
                {
                    if (a - start > Tiny)
                    {
                        parts.Add(new RoadSpan("", start, a));
                    }
                    parts.Add(new RoadSpan(fork.Name, a + shift, b + shift));
                    // What follows is measured from here, so the parting must be handled before
                    // the joining.
                    start = b;
                }
            }
        }
        if (end - start > Tiny)
        {
            parts.Add(new RoadSpan(road, start, end));
        }
        return parts;
    }

    private RuntimeTrackPiece MakePiece(Lane lane)
    {
        LightWeightSegmentedPath path = MakePath(lane);
        var changes = new List<RuntimeTrackPiece.LaneChange>();
        AddChange(TrackConstants.Direction.Left, lane.Number - 1);
        AddChange(TrackConstants.Direction.Right, lane.Number + 1);
        // A lane without a link gets -1. The piece must exist before AddMarkup, which needs the
        // length of its spline.
        var piece = new RuntimeTrackPiece(lane.Id, lane.Chunk, path, lane.Next?.Id ?? -1, lane.Previous?.Id ?? -1, [.. changes]);
        AddMarkup(lane, piece);
        return piece;

        void AddChange(TrackConstants.Direction direction, int other)
        {
            // Changes lead only to lanes of the same chunk, and are open along the whole piece.
            if (m_chunks[lane.Chunk].TryGetValue(other, out Lane? beside))
            {
                changes.Add(new RuntimeTrackPiece.LaneChange(direction, beside.Id, 0, path.TotalLength));
            }
        }
    }

    private LightWeightSegmentedPath MakePath(Lane lane)
    {
        List<(string Road, double S)> knots = KnotPlaces(lane);
        var made = new LightWeightKnot[knots.Count];
        for (int i = 0; i < knots.Count; i++)
        {
            (string road, double s) = knots[i];
            RoadFrame frame = FrameOfLane(road, lane.Number, s);
            // Looks just past the knot, so that the one at a jump's start counts as part of the
            // jump and the one at its end does not.
            KnotTrackType type = m_course.IsWithin(m_course.Jumps, road, s + Tiny) ? KnotTrackType.Jump : KnotTrackType.Track;
            // Each knot carries the way to the next; the last has none to carry.
            made[i] = new LightWeightKnot(new LightweightTransform(frame.Position, frame.Rotation), type, i + 1 < knots.Count ? PointsBetween(lane.Number, knots[i], knots[i + 1]) : []);
        }
        return new LightWeightSegmentedPath(made);
    }

    /// <summary>The places of a lane's knots. A flight begins and ends at a knot.</summary>
    private List<(string Road, double S)> KnotPlaces(Lane lane)
    {
        var knots = new List<(string, double)>();
        foreach (RoadSpan part in lane.Parts)
        {
            // A lip is moved by whole laps to lie at or after the part's start, since the first
            // chunk begins below zero. With a main road of 1000 and a part from -20, a lip at 990
            // becomes -10. Lips on the part's own ends are left out, as knots stand there anyway.
            IEnumerable<double> lips = m_course.Jumps.Where(jump => jump.Road == part.Road).SelectMany(jump => new[] { jump.Start, jump.End })
                .Select(lip => part.Start + Course.Mod(lip - part.Start, m_course.Main.Length)).Where(s => s < part.End && s > part.Start);
            double[] stops = [part.Start, .. lips.Order(), part.End];
            for (int i = 0; i + 1 < stops.Length; i++)
            {
                // Rounding up keeps each gap within KnotSpacing: 60 metres give five gaps of 12,
                // 30 give three of 10.
                int count = (int)Math.Ceiling((stops[i + 1] - stops[i]) / KnotSpacing);
                // The end is left off because the next stretch or part begins with a knot there.
                // Only the very last end is added, after the loop.
                knots.AddRange(Curves.Spread(stops[i], stops[i + 1], count + 1).Take(count).Select(s => (part.Road, s)));
            }
        }
        RoadSpan last = lane.Parts[^1];
        knots.Add((last.Road, last.End));
        return knots;
    }

    /// <summary>The straight pieces from a knot to the next one, which may lie at the beginning of another road.</summary>
    private SegmentPoint[] PointsBetween(int lane, (string Road, double S) from, (string Road, double S) to)
    {
        Vector3 end = FrameOfLane(to.Road, lane, to.S).Position;
        // Places on two roads cannot be subtracted, so where the road changes the straight
        // distance between the knots stands in.
        double length = from.Road == to.Road ? to.S - from.S : Vector3.Distance(FrameOfLane(from.Road, lane, from.S).Position, end);
        int count = Math.Max(1, (int)Math.Ceiling(length));
        var points = new List<Vector3>(count + 1);
        for (int i = 0; i < count; i++)
        {
            points.Add(FrameOfLane(from.Road, lane, from.S + (length * i / count)).Position);
        }
        // The exact place of the next knot, so that no gap opens where the road changes.
        points.Add(end);
        return LightWeightSegmentedPath.OptimiseSegments(LightWeightSegmentedPath.PiecesBetween(points), out _);
    }

    /// <summary>A place on a lane, facing along the lane, which need not run straight along the road.</summary>
    private RoadFrame FrameOfLane(string road, int lane, double s)
    {
        // The direction comes from the lane's own places .1 ahead and .1 behind. The offset is
        // asked for anew at each, so a lane that shifts sideways faces the way it shifts.
        RoadLine line = m_course.Roads[road];
        RoadFrame here = line.Frame(s, m_course.Offset(road, lane, s));
        Vector3 ahead = line.Frame(s + .1, m_course.Offset(road, lane, s + .1)).Position;
        Vector3 behind = line.Frame(s - .1, m_course.Offset(road, lane, s - .1)).Position;
        return here with { Forward = Vector3.Normalize(ahead - behind) };
    }

    /// <summary>Tells computer drivers about bends, borders and shortcuts, and karts what they drive on.</summary>
    private void AddMarkup(Lane lane, RuntimeTrackPiece piece)
    {
        float length = piece.Spline.TotalLength;
        // A border is where the chunk has no lane beside this one: with lanes 2 to 4, lane 2 gets
        // the left border and lane 4 the right.
        if (!m_chunks[lane.Chunk].ContainsKey(lane.Number - 1))
        {
            piece.AddMarkup(TrackMarkupTypes.LeftBorder, 0, length);
        }
        if (!m_chunks[lane.Chunk].ContainsKey(lane.Number + 1))
        {
            piece.AddMarkup(TrackMarkupTypes.RightBorder, 0, length);
        }
        piece.AddSurface(Enum.Parse<TrackSurfaceTypes>(m_course.Surface), 0, length);
        // Total is measured along the roads and length along the lane's spline. They differ, for
        // instance in a bend, so Add scales from one to the other.
        double total = lane.Parts.Sum(part => part.End - part.Start), passed = 0;
        foreach (RoadSpan part in lane.Parts)
        {
            RoadFork? fork = m_course.Forks.Find(fork => fork.Name == part.Road);
            if (fork?.IsShortcut == true)
            {
                Add(part.Start, part.End, (from, to) => piece.AddMarkup(TrackMarkupTypes.Shortcut, from, to));
            }
            foreach (RoadBend bend in m_course.Roads[part.Road].Bends)
            {
                double side = Math.CopySign(1, bend.Turn) * Course.Slot(lane.Number);       // positive towards the inside
                Add(bend.Start, bend.End, (from, to) =>
                {
                    foreach (TrackMarkupTypes type in MarkupOfBend(bend, side))
                    {
                        piece.AddMarkup(type, from, to);
                    }
                });
            }
            foreach (RoadStretch stretch in m_course.Stretches.Where(stretch => stretch.Road == part.Road && stretch.Surface is not null))
            {
                Add(stretch.Start, stretch.End, (from, to) => piece.AddSurface(Enum.Parse<TrackSurfaceTypes>(stretch.Surface!), from, to));
            }
            // Raised only after this part's calls to Add, which read it as the length of the parts
            // already done.
            passed += part.End - part.Start;

            void Add(double start, double end, Action<float, float> add)
            {
                // The start relative to the part, taken the short way round the lap. With a main
                // road of 1000, a part from 100 and a stretch from 80 to 130, shift is -20 and the
                // overlap is 0 to 30; without the half lap it could come out as 980 and be missed.
                double shift = Course.Mod(start - part.Start + (m_course.Main.Length / 2), m_course.Main.Length) - (m_course.Main.Length / 2);
                double from = Math.Max(0, shift), to = Math.Min(part.End - part.Start, shift + end - start);
                // Overlaps of a metre or less are not marked.
                if (to - from > 1)
                {
                    // With 20 passed, a total of 60 and a spline of 66, a place 10 into the part
                    // lands at 33.
                    add((float)((passed + from) * length / total), (float)((passed + to) * length / total));
                }
            }
        }
    }

    private static IEnumerable<TrackMarkupTypes> MarkupOfBend(RoadBend bend, double side)
    {
        const double speed = 50, steer = 45;
        if (bend.Radius < 130)
        {
            yield return TrackMarkupTypes.Corner;
        }
        // Speed over radius is the turn rate, here in degrees a second. Radius 60 needs about 48
        // and gets the drift mark; radius 70 needs about 41 and is only a corner. The limit lies
        // near 64.
        if (speed / bend.Radius * 180 / Math.PI > steer)
        {
            yield return TrackMarkupTypes.DriftLane;
        }
        // Only the sign counts; a lane with side 0 is neither fast nor slow.
        if (side != 0)
        {
            yield return side > 0 ? TrackMarkupTypes.FastLane : TrackMarkupTypes.SlowLane;
        }
    }

    /// <summary>One lane through one chunk: parts of roads, joined end to end.</summary>
    private sealed class Lane(int id, int chunk, int number, List<RoadSpan> parts)
    {
        public int Id { get; } = id;
        public int Chunk { get; } = chunk;
        public int Number { get; } = number;
        public List<RoadSpan> Parts { get; } = parts;
        /// <summary>
        /// Next and Previous stay null until Join runs, which needs the chunks on both sides to be
        /// cut.
        /// </summary>
        public Lane? Next { get; set; }
        public Lane? Previous { get; set; }
    }
}
