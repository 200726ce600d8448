using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>The height of the land: a soft surface through the roads, with hills, that never covers a road.</summary>
internal sealed class Terrain
{
    private const double SampleSpacing = 8;
    private const double Verge = 15;

    private const float FloatingBelowRoad = 1.6f;

    /// <summary>How much the land may rise or fall in a metre beyond the verge.</summary>
    private const double Gradient = 0.7;

    private readonly Course m_course;
    private readonly Sample[] m_samples;
    private readonly bool m_isFloating;

    /// <param name="course">The course.</param>
    /// <param name="isFloating">Whether there is no land: what stands beside a road then hangs level with it.</param>
    public Terrain(Course course, bool isFloating = false)
    {
        (m_course, m_isFloating) = (course, isFloating);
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
            (float road, float beside) = RoadAt(x, z);
            return (road - FloatingBelowRoad, beside);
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
            high = Math.Min(high, verge - (sample.IsOver ? 2 : 0) + room);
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

    /// <summary>The height of the nearest road, and how far its edge is; less than 0 on it.</summary>
    public (float Height, float Away) RoadAt(double x, double z)
    {
        double away = double.MaxValue, height = 0;
        foreach (ref readonly Sample sample in m_samples.AsSpan())
        {
            double dx = x - sample.X, dz = z - sample.Z, across = (dx * sample.Cos) - (dz * sample.Sin);
            double here = Math.Sqrt((dx * dx) + (dz * dz)) - (across < 0 ? -sample.Left : sample.Right);
            if (here < away)
            {
                (away, height) = (here, sample.Height);
            }
        }
        return ((float)height, (float)away);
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
            double dx = edge.X - other.X, dz = edge.Z - other.Z, across = (dx * other.Cos) - (dz * other.Sin);
            room = Math.Min(room, Math.Sqrt((dx * dx) + (dz * dz)) - (across < 0 ? -other.Left : other.Right));
        }
        return (float)Math.Max(0, room / 2);
    }

    private IEnumerable<Sample> Samples(string road, RoadLine line)
    {
        RoadStretch[] bridges = [.. m_course.Stretches.Where(stretch => stretch.Deck == "bridge")];
        for (double s = 0; s < line.Length; s += SampleSpacing)
        {
            (double left, double right) = m_course.EdgesAt(road, s);
            yield return new Sample(road, s, line.X(s), line.Z(s), line.HeightAt(s), Math.Cos(line.Heading(s)), Math.Sin(line.Heading(s)), Math.Sin(line.BankAt(s)),
                left, right, m_course.IsWithin(bridges, road, s) || m_course.IsWithin(m_course.Jumps, road, s));
        }
    }

    /// <summary>A place on a road; a bridge or a flight passes over the land.</summary>
    private readonly record struct Sample(string Road, double S, double X, double Z, double Height, double Cos, double Sin, double Lean, double Left, double Right, bool IsOver);
}
