using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>The height of the land: a soft surface through the roads, with hills, that never covers a road.</summary>
internal sealed class Terrain
{
    private const double SampleSpacing = 8;
    private const double Verge = 15;

    /// <summary>So far beside a road the land leans with it.</summary>
    private const double LeanReach = 7;

    private const float FloatingBelowRoad = 1.6f;

    /// <summary>How much the land may rise or fall in a metre beyond the verge.</summary>
    private const double Gradient = 0.7;

    /// <summary>Metres between a road and the land that it passes over, at its ends and from some way on.</summary>
    private const double LeastClearance = 0.7;
    private const double MostClearance = 2;
    private const double ClearanceGrowth = 0.25;

    private readonly Course m_course;
    private readonly RoadSpan[] m_carried;
    private readonly Sample[] m_samples;
    private readonly bool m_isFloating;

    /// <param name="course">The course.</param>
    /// <param name="isFloating">Whether there is no land: what stands beside a road then hangs level with it.</param>
    public Terrain(Course course, bool isFloating = false)
    {
        (m_course, m_isFloating) = (course, isFloating);
        m_carried = [.. course.Stretches.Where(stretch => stretch.Deck == "bridge"), .. course.Jumps];
        m_samples = [.. course.Roads.SelectMany(road => Samples(road.Key, road.Value))];
    }

    /// <summary>The box around all roads: west, south, east and north.</summary>
    public (float West, float South, float East, float North) Extent =>
        ((float)m_samples.Min(s => s.X), (float)m_samples.Min(s => s.Z), (float)m_samples.Max(s => s.X), (float)m_samples.Max(s => s.Z));

    public float LowestRoad => (float)m_samples.Min(sample => sample.Height);

    /// <summary>The height of the land, and how far the nearest road's edge is.</summary>
    public (float Height, float Away) At(double x, double z)
    {
        if (m_isFloating)
        {
            NearRoad road = RoadAt(x, z);
            return (road.Height - FloatingBelowRoad, road.Away);
        }
        double weights = 0, land = 0, nearest = double.MaxValue, low = double.MinValue, high = double.MaxValue, away = double.MaxValue;
        foreach (ref readonly Sample sample in m_samples.AsSpan())
        {
            double dx = x - sample.X, dz = z - sample.Z, squared = (dx * dx) + (dz * dz), far = Math.Sqrt(squared), across = (dx * sample.Cos) - (dz * sample.Sin);
            double verge = sample.Height - (sample.Lean * Math.Clamp(across, -14, 14)) - 0.3, room = Gradient * Math.Max(far - Verge, 0);
            if (!sample.IsOver)
            {
                double weight = 1 / ((squared + 400) * Math.Sqrt(squared + 400));
                weights += weight;
                land += weight * sample.Height;
                low = Math.Max(low, verge - room);
                away = Math.Min(away, far - (across < 0 ? -sample.Left : sample.Right));
            }
            high = Math.Min(high, verge - sample.Clearance + room);
            nearest = Math.Min(nearest, far);
        }
        land /= weights;
        double waves = Math.Sin((x / 31) + (1.3 * Math.Sin(z / 47))) + Math.Sin((z / 37) + (1.7 * Math.Sin((x / 59) + 1)));
        land += m_course.Roughness * Curves.Smooth((nearest - Verge) / 60) * ((0.5 * waves) + 0.3);
        foreach (((double X, double Z) place, double radius, double height) in m_course.Hills)
        {
            land += height * (1 - Curves.Smooth(Math.Sqrt(((x - place.X) * (x - place.X)) + ((z - place.Z) * (z - place.Z))) / radius));
        }
        return ((float)Math.Min(Math.Max(land, low), high), (float)away);
    }

    /// <summary>The road that is nearest to a place.</summary>
    public NearRoad RoadAt(double x, double z)
    {
        var nearest = new NearRoad("", 0, 1, 0, float.MaxValue);
        foreach (ref readonly Sample sample in m_samples.AsSpan())
        {
            (double away, double along, double across) = sample.Locate(x, z);
            if (away < nearest.Away)
            {
                double height = sample.Height + (sample.Slope * Math.Clamp(along, -SampleSpacing, SampleSpacing)) - (sample.Lean * Math.Clamp(across, sample.Left - LeanReach, sample.Right + LeanReach));
                nearest = new NearRoad(sample.Road, sample.S, across < 0 ? -1 : 1, (float)height, (float)away);
            }
        }
        return nearest;
    }

    /// <summary>Metres from a road's edge to where the verge of another road begins.</summary>
    public float RoomBeside(string road, double s, Vector3 edge)
    {
        double room = double.MaxValue;
        foreach (ref readonly Sample other in m_samples.AsSpan())
        {
            if (Math.Abs(other.Height - edge.Y) > 4 || (other.Road == road && Math.Abs(m_course.Since(other.S, s)) < 60))
            {
                continue;
            }
            room = Math.Min(room, other.Locate(edge.X, edge.Z).Away);
        }
        return (float)Math.Max(0, room / 2);
    }

    private IEnumerable<Sample> Samples(string road, RoadLine line)
    {
        for (double s = 0; s < line.Length; s += SampleSpacing)
        {
            (double left, double right) = m_course.EdgesAt(road, s);
            yield return new Sample(road, s, line.X(s), line.Z(s), line.HeightAt(s), Math.Cos(line.Heading(s)), Math.Sin(line.Heading(s)), Math.Sin(line.BankAt(s)), (line.HeightAt(s + 1) - line.HeightAt(s - 1)) / 2,
                left, right, ClearanceAt(road, s));
        }
    }

    /// <summary>How far below a road the land must lie: where it flies or lies on a bridge ever farther, so that both ends rest on land.</summary>
    private double ClearanceAt(string road, double s)
    {
        double clearance = 0;
        foreach (RoadSpan span in m_carried)
        {
            if (m_course.IsWithin([span], road, s))
            {
                double inside = Math.Min(Course.Mod(s - span.Start, m_course.Main.Length), Course.Mod(span.End - s, m_course.Main.Length));
                clearance = Math.Max(clearance, Math.Min(LeastClearance + (inside * ClearanceGrowth), MostClearance));
            }
        }
        return clearance;
    }

    /// <summary>A place on a road; a bridge or a flight passes over the land.</summary>
    private readonly record struct Sample(string Road, double S, double X, double Z, double Height, double Cos, double Sin, double Lean, double Slope, double Left, double Right, double Clearance)
    {
        public bool IsOver => Clearance > 0;

        /// <summary>How far a place is from this piece of road, less than 0 on it, and where it lies as seen from its middle.</summary>
        public (double Away, double Along, double Across) Locate(double x, double z)
        {
            double dx = x - X, dz = z - Z, across = (dx * Cos) - (dz * Sin), along = (dx * Sin) + (dz * Cos);
            double aside = Math.Max(Left - across, across - Right), past = Math.Abs(along) - (SampleSpacing / 2);
            return (past <= 0 ? aside : Math.Sqrt((past * past) + (Math.Max(aside, 0) * Math.Max(aside, 0))), along, across);
        }
    }
}
