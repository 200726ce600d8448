/*
 * Turns the drawn corners of a road into evenly spaced rows of values and answers where the road
 * lies and how it points at any distance. The constructor has a Drawing lay straights and Bends
 * end to end at uneven distances, then resamples those rows at Step. Heights stay zero until Grade
 * fills them, so HeightAt and Frame give the graded road only after that call. Lookups interpolate
 * between neighbouring values: a closed line wraps round, an open one holds its end values.
 * Drawing also fills Bends and writes back each RoadPoint's Distance.
 */
namespace Corvane.Race.Track;

/// <summary>A road's middle line at steps of about a metre: place, heading, curvature, bank and height. Headings turn from z towards x.</summary>
public sealed class RoadLine
{
    /// <summary>A bend sets in and dies out over this length.</summary>
    private const double Ease = 24;

    /// <summary>A change of gradient is rounded over this length, twice.</summary>
    private const double Rounding = 45;

    private readonly List<(double Distance, double Height)> m_levels = [];
    private readonly double[] m_x;
    private readonly double[] m_z;
    private readonly double[] m_heading;
    private readonly double[] m_curvature;

    internal RoadLine(IReadOnlyList<RoadPoint> points, bool closed)
    {
        Closed = closed;
        // The drawing must come first, because it sets the point distances from which the marks
        // and levels below are taken.
        var drawn = new Drawing(this, points, closed);
        Length = drawn.Distance[^1];
        // A whole number of steps has to fit the length: a road of 1000.4 m gets 1000 steps of
        // 1.0004 m.
        Step = Length / Math.Round(Length);
        // An open line of 1000 steps needs 1001 values to have both ends. On a closed one the
        // value at Length would repeat the first, so it is left out.
        int count = (int)Math.Round(Length) + (closed ? 0 : 1);
        m_x = Resample(drawn.X);
        m_z = Resample(drawn.Z);
        m_heading = Resample(drawn.Heading);
        m_curvature = Resample(drawn.Curvature);
        Bank = Resample(drawn.Bank);
        Height = new double[count];
        foreach (RoadPoint point in points)
        {
            if (point.Name is not null)
            {
                // If a name occurs twice, the later point wins.
                Marks[point.Name] = point.Distance;
            }
            if (point.Height is { } height)
            {
                m_levels.Add((point.Distance, height));
            }
        }

        double[] Resample(List<double> values)
        {
            var even = new double[count];
            for (int i = 0; i < count; i++)
            {
                even[i] = Curves.Interpolate(i * Step, drawn.Distance, values);
            }
            return even;
        }
    }

    public bool Closed { get; }

    public double Length { get; }

    /// <summary>Metres between the line's values, about one.</summary>
    public double Step { get; }

    /// <summary>How many values the line has.</summary>
    public int Count => m_x.Length;

    public List<RoadBend> Bends { get; } = [];

    /// <summary>The named points and their distances.</summary>
    public Dictionary<string, double> Marks { get; } = [];

    internal double[] Height { get; private set; }

    internal double[] Bank { get; }

    public double X(double s) => At(m_x, s);

    public double Z(double s) => At(m_z, s);

    public double HeightAt(double s) => At(Height, s);

    /// <summary>Radians, positive to the right.</summary>
    public double Heading(double s)
    {
        if (!Closed)
        {
            return At(m_heading, s);
        }
        // Stored headings run on through whole turns, so they do not meet at the seam. A lap to
        // the right that starts at 0 ends near 6.28, and plain wrapping as in At would spin the
        // road back through a full circle in its last metre. So turn is added to the first value
        // there, and once for each lap.
        double laps = Math.Floor(s / Length), turn = Math.Tau * Math.Round((m_heading[^1] - m_heading[0]) / Math.Tau);
        double place = (s - (laps * Length)) / Step;
        int i = Math.Min((int)place, Count - 1);
        double next = i + 1 < Count ? m_heading[i + 1] : m_heading[0] + turn;
        return m_heading[i] + ((next - m_heading[i]) * (place - i)) + (laps * turn);
    }

    /// <summary>One over the radius, positive to the right.</summary>
    public double Curvature(double s) => At(m_curvature, s);

    public double BankAt(double s) => At(Bank, s);

    /// <summary>One of the line's rows of values at any distance.</summary>
    public double At(double[] values, double s)
    {
        double place = s / Step;
        if (!Closed)
        {
            place = Math.Clamp(place, 0, Count - 1);
            // At the very end place is Count - 1, so last stops one short of it and the fraction
            // becomes 1. This takes at least two values.
            int last = Math.Min((int)place, Count - 2);
            return values[last] + ((values[last + 1] - values[last]) * (place - last));
        }
        // Floor brings negative places into range too: with 1000 values, -3 becomes 997.
        place -= Math.Floor(place / Count) * Count;
        int i = Math.Min((int)place, Count - 1);
        return values[i] + ((values[(i + 1) % Count] - values[i]) * (place - i));
    }

    /// <summary>Position, forward and up on the road, so many metres to the right of the line and above it.</summary>
    public RoadFrame Frame(double s, double offset = 0, double above = 0)
    {
        double heading = Heading(s), bank = BankAt(s), slope = (HeightAt(s + 1) - HeightAt(s - 1)) / 2;
        Vector3 forward = Vector3.Normalize(new Vector3((float)Math.Sin(heading), (float)slope, (float)Math.Cos(heading)));
        // A positive bank lowers the right side, which is the inner side of a bend with positive
        // curvature.
        var right = new Vector3((float)(Math.Cos(heading) * Math.Cos(bank)), (float)-Math.Sin(bank), (float)(-Math.Sin(heading) * Math.Cos(bank)));
        Vector3 up = Vector3.Normalize(Vector3.Cross(forward, right));
        var middle = new Vector3((float)X(s), (float)HeightAt(s), (float)Z(s));
        return new RoadFrame(middle + (right * (float)offset) + (up * (float)above), forward, up);
    }

    /// <summary>Lays even gradients between the places that have a height, and rounds them where they meet.</summary>
    internal void Grade(IEnumerable<(double Distance, double Height)> levels)
    {
        List<(double Distance, double Height)> all = [.. m_levels.Concat(levels).OrderBy(level => level.Distance)];
        if (Closed)
        {
            (double Distance, double Height) first = all[0], last = all[^1];
            // The last level is repeated a lap earlier and the first a lap later, so that the
            // gradient runs on across the finish line. With a length of 1000 and levels at 100 and
            // 900, the copies lie at -100 and 1100. A closed line needs at least one level, or
            // all[0] throws.
            all.Insert(0, (last.Distance - Length, last.Height));
            all.Add((first.Distance + Length, first.Height));
        }
        double[] places = [.. all.Select(level => level.Distance)], heights = [.. all.Select(level => level.Height)];
        for (int i = 0; i < Count; i++)
        {
            Height[i] = Curves.Interpolate(i * Step, places, heights);
        }
        int window = (int)Math.Round(Rounding / Step);
        // The first pass turns a kink into a parabola; the second lets its curvature grow and fade
        // instead of jumping.
        Height = Average(Average(Height, window), window);
    }

    private double[] Average(double[] values, int window)
    {
        var result = new double[values.Length];
        double sum = 0;
        // A window of 45 covers -22 to 22 around the value, one of 44 covers -22 to 21.
        for (int i = -window / 2; i < window - (window / 2); i++)
        {
            sum += Value(i);
        }
        for (int i = 0; i < values.Length; i++)
        {
            result[i] = sum / window;
            // The window slides by one: with 45 at i = 0, value 23 comes in and value -22 drops
            // out.
            sum += Value(i + window - (window / 2)) - Value(i - (window / 2));
        }
        return result;

        double Value(int i) => Closed ? values[((i % values.Length) + values.Length) % values.Length] : values[Math.Clamp(i, 0, values.Length - 1)];
    }

    /// <summary>Draws the line from corner to corner, as rows of values at uneven distances.</summary>
    private sealed class Drawing
    {
        /// <summary>
        /// Resample reads each row against Distance, so all six must stay equally long. Three start
        /// with their zero here, and the constructor adds the first entry of the others.
        /// </summary>
        public List<double> Distance { get; } = [0];
        public List<double> X { get; } = [];
        public List<double> Z { get; } = [];
        public List<double> Heading { get; } = [];
        public List<double> Curvature { get; } = [0];
        public List<double> Bank { get; } = [0];

        public Drawing(RoadLine line, IReadOnlyList<RoadPoint> points, bool closed)
        {
            int legs = closed ? points.Count : points.Count - 1;
            double[] headings = [.. Enumerable.Range(0, legs).Select(i => HeadingOfLeg(points, i))];
            // No bend is drawn at the first point, so the last leg must arrive in the direction in
            // which the first one leaves. Whole turns do not count, and .003 radians, about 0.17
            // degrees, is let pass.
            if (closed && Math.Abs(Math.IEEERemainder(headings[^1] - headings[0], Math.Tau)) > .003)
            {
                throw new CourseException("the first point is the finish line and must lie on a straight");
            }
            X.Add(points[0].X);
            Z.Add(points[0].Z);
            Heading.Add(headings[0]);
            double room = 0;
            for (int i = 1; i <= legs; i++)
            {
                RoadPoint point = points[i % points.Count];
                double turn = i < legs ? TurnAt(point, headings[i] - headings[i - 1]) : 0;
                Bend? bend = Math.Abs(turn) <= .003 ? null
                    : new Bend(turn, point.Radius ?? throw new CourseException($"point {NameOf(point, i)}: the road turns here, so it needs a radius"));
                // Both neighbouring bends take their reach from the leg: 200 m between reaches of
                // 60 and 50 leave 90 m of straight.
                double straight = LengthOfLeg(points, i - 1) - room - (bend?.Reach ?? 0);
                if (straight < 0)
                {
                    throw new CourseException($"point {NameOf(point, i)}: its bend begins {-straight:F0} m before the last one ends");
                }
                AddStraight(straight);
                point.Distance = Distance[^1];
                if (bend is not null)
                {
                    double start = Distance[^1], radius = point.Radius!.Value;
                    // Without a bank of its own a bend leans 700 / radius degrees, at most 12:
                    // radius 100 gives 7, radius 50 would give 14 and gets 12.
                    double lean = (point.Bank ?? Math.Min(12, 700 / radius)) * Math.PI / 180;
                    // Multiplied by the curvature, lean * radius yields the full lean where the
                    // curvature is 1 / radius and less while the bend eases. The curvature's sign
                    // picks the side.
                    AddBend(bend, lean * radius);
                    line.Bends.Add(new RoadBend(NameOf(point, i), start, Distance[^1], turn, radius));
                    // The road cuts the corner, so the point counts as lying at the middle of its
                    // bend. Its mark and height go there too.
                    point.Distance += (Distance[^1] - start) / 2;
                }
                room = bend?.Reach ?? 0;
            }
            // On a closed road the loop ends at the first point and has just set its distance to
            // the full length.
            points[0].Distance = 0;
        }

        private static string NameOf(RoadPoint point, int i) => point.Name ?? $"number {i + 1}";

        private static double HeadingOfLeg(IReadOnlyList<RoadPoint> points, int i)
        {
            RoadPoint from = points[i], to = points[(i + 1) % points.Count];
            return Math.Atan2(to.X - from.X, to.Z - from.Z);
        }

        private static double LengthOfLeg(IReadOnlyList<RoadPoint> points, int i)
        {
            RoadPoint from = points[i], to = points[(i + 1) % points.Count];
            return Math.Sqrt(((to.X - from.X) * (to.X - from.X)) + ((to.Z - from.Z) * (to.Z - from.Z)));
        }

        private static double TurnAt(RoadPoint point, double difference)
        {
            // The remainder gives the short way round: headings of 170 and then -170 degrees make
            // a turn of 20, not -340. A wanted turn only picks how many whole circles are added,
            // and the exact angle still comes from the points: -90 with a Turn of 260 becomes 270.
            double turn = Math.IEEERemainder(difference, Math.Tau);
            return point.Turn is { } wanted ? turn + (Math.Tau * Math.Round(((wanted * Math.PI / 180) - turn) / Math.Tau)) : turn;
        }

        private void AddStraight(double length)
        {
            double distance = Distance[^1], x = X[^1], z = Z[^1], heading = Heading[^1];
            foreach (double t in Curves.Spread(0, length, (int)length + 2).Skip(1))
            {
                Add(distance + t, x + (t * Math.Sin(heading)), z + (t * Math.Cos(heading)), heading, 0, 0);
            }
        }

        private void AddBend(Bend bend, double bankOfCurvature)
        {
            double distance = Distance[^1], x = X[^1], z = Z[^1], heading = Heading[^1];
            (double sin, double cos) = Math.SinCos(heading);
            for (int i = 1; i < bend.S.Length; i++)
            {
                // The bend's own z axis is turned to the current heading and its origin moved to
                // the line's end.
                Add(distance + bend.S[i], x + (bend.X[i] * cos) + (bend.Z[i] * sin), z - (bend.X[i] * sin) + (bend.Z[i] * cos),
                    heading + bend.Heading[i], bend.Curvature[i], bankOfCurvature * bend.Curvature[i]);
            }
        }

        private void Add(double distance, double x, double z, double heading, double curvature, double bank)
        {
            Distance.Add(distance);
            X.Add(x);
            Z.Add(z);
            Heading.Add(heading);
            Curvature.Add(curvature);
            Bank.Add(bank);
        }
    }

    /// <summary>A bend that eases in, holds its radius and eases out. It starts at the origin, towards z.</summary>
    private sealed class Bend
    {
        public Bend(double turn, double radius)
        {
            // With a smaller radius the two easings would overlap and the curvature would never
            // reach 1 / radius. A turn of 0.1 gets at least 240 and is then 48 m long.
            radius = Math.Max(radius, Ease / Math.Abs(turn));              // slight bends are drawn wider
            // Easing in and out each give half the turn of a full curve, so one Ease is added to
            // the arc. 90 degrees at radius 50 take 78.5 + 24 = 102.5 m.
            double length = (Math.Abs(turn) * radius) + Ease;
            S = Curves.Spread(0, length, (int)(length * 4));
            Curvature = [.. S.Select(s => Math.Clamp(Math.Min(s, length - s) / Ease, 0, 1) * Math.CopySign(1 / radius, turn))];
            double[] heading = Curves.RunningSum(S, Curvature);
            // Scaling removes the small error of the sum, so the bend ends exactly in the
            // direction of the next leg.
            Heading = [.. heading.Select(h => h * turn / heading[^1])];
            X = Curves.RunningSum(S, [.. Heading.Select(Math.Sin)]);
            Z = Curves.RunningSum(S, [.. Heading.Select(Math.Cos)]);
            // The sum in brackets is the chord, which points along half the turn because the bend
            // is symmetrical. Chord and corner form an isosceles triangle, and its equal sides are
            // the reach. A plain arc of 90 degrees and radius 50 has a chord of 70.7 and reaches
            // 50. Between 180 and 360 degrees the cosine is negative, so the bend begins beyond
            // the corner.
            Reach = ((X[^1] * Math.Sin(turn / 2)) + (Z[^1] * Math.Cos(turn / 2))) / (2 * Math.Cos(turn / 2));
        }

        public double[] S { get; }
        public double[] X { get; }
        public double[] Z { get; }
        public double[] Heading { get; }
        public double[] Curvature { get; }

        /// <summary>How far before the corner the bend begins, and how far after it ends.</summary>
        public double Reach { get; }
    }
}
