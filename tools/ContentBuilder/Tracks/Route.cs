using Corvane.Race.Track;

namespace ContentBuilder.Tracks;

/// <summary>One way round the lap, by the main road or through a fork, and how fast it can be driven.</summary>
internal sealed class Route
{
    private const double Spacing = 5;
    private const double HalfKart = 1.1;
    private const double Frame = 1 / 60.0;

    /// <summary>Share of its angle to the road that a kart loses each second by itself.</summary>
    private const double Pull = 6;

    private readonly Course m_course;
    private readonly (string Road, double S)[] m_places;
    private readonly double[] m_x;
    private readonly double[] m_z;
    private readonly double[] m_heading;
    private readonly double[] m_curvature;
    private readonly double[] m_low;
    private readonly double[] m_high;
    private readonly bool[] m_flying;
    private readonly Dictionary<int, double[]> m_pads = [];
    private readonly double m_step;

    public Route(Course course, RoadFork? via)
    {
        m_course = course;
        Via = via?.Name ?? "";
        (string Road, double From, double To)[] legs = via is null ? [("", 0, course.Main.Length)]
            : [("", 0, via.Start), (via.Name, 0, via.Line.Length), ("", via.End, course.Main.Length)];
        m_places = [.. legs.SelectMany(leg =>
        {
            int count = (int)Math.Round((leg.To - leg.From) / Spacing);
            return Enumerable.Range(0, count).Select(i => (leg.Road, leg.From + ((leg.To - leg.From) * i / count)));
        })];
        Length = legs.Sum(leg => leg.To - leg.From);
        m_step = Length / m_places.Length;
        m_x = Take((road, s) => road.X(s));
        m_z = Take((road, s) => road.Z(s));
        m_heading = Take((road, s) => road.Heading(s));
        m_curvature = Take((road, s) => road.Curvature(s));
        m_low = [.. m_places.Select(place => course.EdgesAt(place.Road, place.S).Left + HalfKart)];
        m_high = [.. m_places.Select(place => course.EdgesAt(place.Road, place.S).Right - HalfKart)];
        m_flying = [.. m_places.Select(place => course.IsWithin(course.Jumps, place.Road, place.S))];
        FindPads();
        Line = new BestLine(m_x, m_z, m_heading, m_low, m_high).Offsets;
        Racer = Drive(LineOverPads(), drifts: true);
        Learner = Drive([.. Line.Select(offset => offset * 0.6)], drifts: false);
    }

    /// <summary>The fork's name, or nothing for the main road.</summary>
    public string Via { get; }

    public double Length { get; }

    /// <summary>The smoothest line that the road has room for, as metres to the right of the drawn one.</summary>
    public double[] Line { get; }

    /// <summary>A lap of somebody who drifts and takes the pads.</summary>
    public Lap Racer { get; }

    /// <summary>A lap of somebody who only steers, and stays near the middle.</summary>
    public Lap Learner { get; }

    /// <summary>The place where the best line turns most, and by how many degrees a second.</summary>
    public (string Road, double S, double Turning) Sharpest()
    {
        double[] turning = [.. Shape(Line).Turning.Select(turn => Math.Abs(turn) * CourseChecks.Speed * 180 / Math.PI)];
        int worst = Array.IndexOf(turning, turning.Max());
        return (m_places[worst].Road, m_places[worst].S, turning[worst]);
    }

    private double[] Take(Func<RoadLine, double, double> value) => [.. m_places.Select(place => value(m_course.Roads[place.Road], place.S))];

    private void FindPads()
    {
        foreach (RoadRow row in m_course.Rows.Where(row => row.Kind == "Pads"))
        {
            for (int i = 0; i < m_places.Length; i++)
            {
                if (m_places[i].Road == row.Road && m_course.Since(row.Distance, m_places[i].S) is >= 0 and var ahead && ahead < m_step)
                {
                    m_pads[i] = [.. row.Lanes.Select(lane => Course.Slot(lane))];
                }
            }
        }
    }

    /// <summary>The best line that leads over one pad of each row.</summary>
    private double[] LineOverPads()
    {
        (double[] low, double[] high) = ([.. m_low], [.. m_high]);
        foreach ((int place, double[] pads) in m_pads)
        {
            double pad = pads.MinBy(pad => Math.Abs(pad - Line[place]));
            for (int i = place - 1; i <= place + 1; i++)
            {
                int near = (i + m_places.Length) % m_places.Length;
                (low[near], high[near]) = (Math.Max(low[near], pad - 0.8), Math.Min(high[near], pad + 0.8));
            }
        }
        return new BestLine(m_x, m_z, m_heading, low, high).Offsets;
    }

    /// <summary>A line's angle to the road, and its curvature.</summary>
    private (double[] Angle, double[] Turning) Shape(double[] line)
    {
        int count = line.Length;
        double[] x = [.. line.Select((offset, i) => m_x[i] + (offset * Math.Cos(m_heading[i])))];
        double[] z = [.. line.Select((offset, i) => m_z[i] - (offset * Math.Sin(m_heading[i])))];
        (double[] heading, double[] reach) = (new double[count], new double[count]);
        for (int i = 0; i < count; i++)
        {
            double dx = x[(i + 1) % count] - x[(i + count - 1) % count], dz = z[(i + 1) % count] - z[(i + count - 1) % count];
            (heading[i], reach[i]) = (Math.Atan2(dx, dz), Math.Sqrt((dx * dx) + (dz * dz)));
        }
        return ([.. heading.Select((angle, i) => Math.IEEERemainder(angle - m_heading[i], Math.Tau))],
            [.. reach.Select((way, i) => Math.IEEERemainder(heading[(i + 1) % count] - heading[(i + count - 1) % count], Math.Tau) / way)]);
    }

    /// <summary>Drives two laps along a line, much as a kart moves in the game, and times the second one.</summary>
    private Lap Drive(double[] line, bool drifts)
    {
        (double[] angle, double[] turning) = Shape(line);
        (double s, double offset, double heading, double speed) = (0, line[0], 0, CourseChecks.Speed);
        (double boost, double boostLeft, double drifting) = (0, 0, 0);
        (double time, double scraped, double drifted, int last) = (0, 0, 0, 0);
        while (s < 2 * Length)
        {
            if (s >= Length && s - (speed * Frame) < Length)
            {
                (time, scraped, drifted) = (0, 0, 0);
            }
            int i = (int)(s / m_step) % line.Length, soon = (int)((s + (0.12 * speed)) / m_step) % line.Length;
            double want = angle[i] + Math.Clamp((line[i] - offset) * 0.08, -0.25, 0.25);
            double yaw = ((speed * turning[soon]) + (5 * (want - heading)) + (Pull * heading)) * 180 / Math.PI;
            if (drifts && drifting == 0 && Math.Abs(yaw) > CourseChecks.Steer)
            {
                drifting = Frame;
            }
            double most = m_flying[i] ? 0 : drifting > 0 ? CourseChecks.Drift : CourseChecks.Steer;
            yaw = Math.Clamp(yaw, -most, most);
            if (drifting > 0)
            {
                (drifting, drifted) = (drifting + Frame, drifted + Frame);
                if (Math.Abs(yaw) < 10)
                {
                    (boost, boostLeft) = drifting > 1 ? (15, 1) : (boost, boostLeft);
                    drifting = 0;
                }
            }
            if (i != last && m_pads.TryGetValue(i, out double[]? pads) && pads.Min(pad => Math.Abs(pad - offset)) < 1.9)
            {
                (boost, boostLeft) = (20, 2);
            }
            last = i;
            boostLeft -= Frame;
            speed += Math.Clamp(CourseChecks.Speed + (boostLeft > 0 ? boost : 0) - speed, -20 * Frame, 20 * Frame);
            double along = speed * Math.Cos(heading) / (1 - (m_curvature[i] * offset));
            heading += ((yaw * Math.PI / 180) - (m_curvature[i] * along) - (Pull * heading)) * Frame;
            (s, offset, time) = (s + (along * Frame), offset + (speed * Math.Sin(heading) * Frame), time + Frame);
            if (offset < m_low[i] - 0.05 || offset > m_high[i] + 0.05)
            {
                (offset, heading) = (Math.Clamp(offset, m_low[i], m_high[i]), heading / 2);
                (speed, scraped) = (Math.Max(speed - (20 * Frame), CourseChecks.Speed * 0.6), scraped + Frame);
            }
        }
        return new Lap(time, scraped, drifted);
    }
}
