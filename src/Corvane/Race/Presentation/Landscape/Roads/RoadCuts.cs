using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>Cuts the roads of a course across, and knows the places where what is built there changes.</summary>
internal sealed class RoadCuts
{
    /// <summary>So far a road reaches under the one that parts from it or joins it, and so deep, so that no land shows between them and neither shimmers through the other.</summary>
    private const double Overlap = 0.6;
    private const double Under = 0.06;

    /// <summary>A verge grows to its full breadth over this length.</summary>
    private const double VergeGrowth = 26;

    private const float UsualDrop = 1.4f;
    private const float DeepestDrop = 14;

    /// <summary>How far a bank reaches out for each metre that it falls, if no other road lies there.</summary>
    private const float BankSlope = 1.1f;

    private readonly Course m_course;
    private readonly Terrain m_terrain;
    private readonly GroundMesh? m_ground;
    private readonly RoadSpan[] m_bare;
    private readonly Dictionary<string, double[]> m_breaks;

    /// <summary>Each cut is needed for the parts on both sides of it, and by all grades. The last value tells the sides of a break apart.</summary>
    private readonly Dictionary<(string Road, double S, int Side), RoadCut> m_cuts = [];

    /// <param name="course">The course.</param>
    /// <param name="terrain">Knows where its roads come near each other.</param>
    /// <param name="ground">The land, if there is any.</param>
    public RoadCuts(Course course, Terrain terrain, GroundMesh? ground)
    {
        (m_course, m_terrain, m_ground) = (course, terrain, ground);
        m_bare = [.. course.Stretches.Where(stretch => stretch.Deck is not null), .. course.Jumps];
        m_breaks = course.Roads.ToDictionary(road => road.Key, road => FindBreaks(road.Key, road.Value));
    }

    /// <summary>The parts of a piece of road within which nothing changes.</summary>
    public IEnumerable<(double From, double To)> Divide(string road, double start, double end)
    {
        foreach (double place in m_breaks[road])
        {
            if (place > start && place < end)
            {
                yield return (start, place);
                start = place;
            }
        }
        yield return (start, end);
    }

    public bool IsBreak(string road, double s) => Array.BinarySearch(m_breaks[road], s) >= 0;

    /// <summary>Cuts a road at a place. Where it changes, the cut shows what is built on that side on which <paramref name="within"/> lies.</summary>
    public RoadCut At(string road, double s, double within)
    {
        (string, double, int) place = (road, s, IsBreak(road, s) ? Math.Sign(within - s) : 0);
        if (!m_cuts.TryGetValue(place, out RoadCut? cut))
        {
            m_cuts.Add(place, cut = Cut(road, s, within));
        }
        return cut;
    }

    private RoadCut Cut(string road, double s, double within)
    {
        RoadLine line = m_course.Roads[road];
        (double left, double right) = m_course.EdgesAt(road, ClearOfBreaks(road, s, within));
        (Vector3? meetsLeft, Vector3? meetsRight) = (null, null);
        foreach (RoadFork fork in m_course.Forks)
        {
            bool isLeft = fork.Lanes[0] == 1, isMain = road.Length == 0;
            if ((isMain || road == fork.Name) && MeetingPlace(fork, isMain, s, within) is { } place)
            {
                if (isLeft == isMain)
                {
                    (meetsLeft, left) = (place, isMain ? Course.Slot(fork.Stay[0]) - (Course.LaneWidth / 2) : left);
                }
                else
                {
                    (meetsRight, right) = (place, isMain ? Course.Slot(fork.Stay[^1]) + (Course.LaneWidth / 2) : right);
                }
            }
        }
        RoadFrame frame = line.Frame(s);
        RoadStretch? stretch = m_course.Stretches.FirstOrDefault(stretch => m_course.IsWithin([stretch], road, within));
        var cut = new RoadCut(frame.Position, frame.Right, frame.Up, (float)left, (float)right)
        {
            IsGap = m_course.IsWithin(m_course.Jumps, road, within),
            Surface = stretch?.Surface ?? m_course.Surface,
            Sides = stretch?.Sides ?? "kerb",
            HasVerge = stretch?.Deck is null,
            MeetsLeft = meetsLeft,
            MeetsRight = meetsRight,
        };
        if (!cut.HasVerge || cut.IsGap)
        {
            return cut;
        }
        cut = WithVerge(cut, road, s);
        return m_course.IsWithin(m_course.Jumps, road, s + s - within) ? cut with { BankReach = BankReach(cut, road, s, Math.Sign(s - within)) } : cut;
    }

    /// <summary>A bank becomes steeper before it runs out onto another road.</summary>
    private float BankReach(RoadCut cut, string road, double s, int side)
    {
        const float step = 1;
        Vector3 outwards = cut.Along * side;
        float reach = cut.BankDrop * BankSlope;
        while (reach > step && (MeetsOtherRoad(cut.Left) || MeetsOtherRoad(cut.Right)))
        {
            reach -= step;
        }
        return reach;

        bool MeetsOtherRoad(float edge)
        {
            for (float down = 0; down <= cut.BankDrop; down += step)
            {
                if (m_terrain.RoomBeside(road, s, cut.Place(edge, 0) - (Vector3.UnitY * down) + (outwards * (reach * down / cut.BankDrop))) * 2 < RoadCut.VergeStart)
                {
                    return true;
                }
            }
            return false;
        }
    }

    /// <summary>Edges are known at each step of the line: within a step from a break they would mix what is before it and after it.</summary>
    private double ClearOfBreaks(string road, double s, double within)
    {
        double step = m_course.Roads[road].Step;
        foreach (double place in m_breaks[road])
        {
            if (Math.Abs(s - place) < step)
            {
                return place + (Math.Sign(within - place) * step);
            }
        }
        return s;
    }

    /// <summary>The colour of the land at a place, or another one where there is none.</summary>
    public Vector3 SoilAt(Vector3 place, Vector3 otherwise) => m_ground?.ColourAt(place.X, place.Z) ?? otherwise;

    private double[] FindBreaks(string road, RoadLine line)
    {
        IEnumerable<RoadSpan> spans = [.. m_course.Stretches, .. m_course.Jumps];
        IEnumerable<double> places = spans.Where(span => span.Road == road).SelectMany(span => new[] { span.Start, span.End });
        places = places.Concat(m_course.Forks.SelectMany(fork => road.Length == 0 ? new[] { fork.Start, fork.Start + fork.Part, fork.End - fork.Join, fork.End }
            : road == fork.Name ? [fork.Part, fork.Line.Length - fork.Join] : []));
        return [.. places.Select(place => line.Closed ? Course.Mod(place, line.Length) : place).Where(place => place > 0.01 && place < line.Length - 0.01).Distinct().Order()];
    }

    /// <summary>Where the main road and a fork touch, if they do at this place: a point under the other one.</summary>
    private Vector3? MeetingPlace(RoadFork fork, bool isMain, double s, double within)
    {
        double begin = isMain ? fork.Start : 0, end = isMain ? fork.End : fork.Line.Length;
        bool parts = within > begin && within < begin + fork.Part;
        if (!parts && !(within > end - fork.Join && within < end))
        {
            return null;
        }
        double onFork = isMain ? (parts ? s - fork.Start : s - fork.End + fork.Line.Length) : s;
        double towardsFork = fork.Lanes[0] == 1 ? -1 : 1;
        double edge = fork.Lanes[0] == 1 ? Course.Slot(fork.Lanes[^1]) + (Course.LaneWidth / 2) : Course.Slot(fork.Lanes[0]) - (Course.LaneWidth / 2);
        return fork.Line.Frame(onFork, edge + (towardsFork * (isMain ? Overlap : -Overlap)), -Under).Position;
    }

    private RoadCut WithVerge(RoadCut cut, string road, double s)
    {
        double bare = m_bare.Where(span => span.Road == road).Select(span => Math.Min(Math.Abs(m_course.Since(s, span.Start)), Math.Abs(m_course.Since(s, span.End)))).DefaultIfEmpty(VergeGrowth).Min();
        float grown = (float)Curves.Smooth(bare / VergeGrowth);
        (float left, float dropLeft) = Verge(cut.Left, -1);
        (float right, float dropRight) = Verge(cut.Right, 1);
        return cut with { VergeLeft = left, DropLeft = dropLeft, VergeRight = right, DropRight = dropRight };

        (float Breadth, float Drop) Verge(float edge, int side)
        {
            float room = m_terrain.RoomBeside(road, s, cut.Place(edge, 0));
            float breadth = Math.Clamp(Math.Min(grown, (room - RoadCut.VergeStart) / RoadCut.VergeBreadth), 0.02f, 1);
            Vector3 end = cut.Beside(side, RoadCut.VergeStart + (breadth * RoadCut.VergeBreadth));
            return (breadth, m_ground is null ? UsualDrop : Math.Clamp(end.Y - m_ground.HeightAt(end.X, end.Z) + 0.3f, UsualDrop, DeepestDrop));
        }
    }
}
