namespace ContentBuilder.Tracks;

/// <summary>
/// Finds the closed line of least curvature between two edges. It is the lowest point of a quadratic form in a box: where the line touches an
/// edge it is held there, and the rest is solved by conjugate gradients.
/// </summary>
internal sealed class BestLine
{
    private const int MostRounds = 15;
    private const double Settled = 0.01;

    /// <summary>The square of second differences: what a place and its neighbours, two to each side, weigh.</summary>
    private static readonly double[] s_weights = [1, -4, 6, -4, 1];

    private readonly int m_count;

    /// <summary>Five numbers for each place: its row of the form, around the diagonal.</summary>
    private readonly double[] m_form;

    public BestLine(double[] x, double[] z, double[] heading, double[] low, double[] high)
    {
        m_count = x.Length;
        m_form = new double[m_count * s_weights.Length];
        (double[] aim, double[] pull) = (new double[m_count], new double[m_count]);
        for (int i = 0; i < m_count; i++)
        {
            for (int j = 0; j < s_weights.Length; j++)
            {
                int other = (i + j - 2 + m_count) % m_count;
                m_form[(i * s_weights.Length) + j] = (s_weights[j] * Math.Cos(heading[i] - heading[other])) + (j == 2 ? 1e-6 : 0);
                aim[i] -= s_weights[j] * ((Math.Cos(heading[i]) * x[other]) - (Math.Sin(heading[i]) * z[other]));
            }
        }
        double[] line = [.. low.Select((edge, i) => Within(0, edge, high[i]))];
        double change = double.MaxValue;
        for (int round = 0; round < MostRounds && change > Settled; round++)
        {
            Times(line, pull);
            var free = new bool[m_count];
            for (int i = 0; i < m_count; i++)
            {
                pull[i] = aim[i] - pull[i];
                free[i] = !((line[i] <= low[i] && pull[i] < 0) || (line[i] >= high[i] && pull[i] > 0));
            }
            double[] steps = Solve(pull, free);
            change = 0;
            for (int i = 0; i < m_count; i++)
            {
                double next = Within(line[i] + steps[i], low[i], high[i]);
                (change, line[i]) = (Math.Max(change, Math.Abs(next - line[i])), next);
            }
        }
        Offsets = line;
    }

    /// <summary>Metres to the right of the drawn line.</summary>
    public double[] Offsets { get; }

    /// <summary>Where a pad lies at the very edge the bounds may cross; the road's edge holds.</summary>
    private static double Within(double value, double low, double high) => Math.Min(Math.Max(value, low), high);

    private void Times(double[] line, double[] result)
    {
        for (int i = 0; i < m_count; i++)
        {
            double sum = 0;
            for (int j = 0; j < s_weights.Length; j++)
            {
                sum += m_form[(i * s_weights.Length) + j] * line[(i + j - 2 + m_count) % m_count];
            }
            result[i] = sum;
        }
    }

    private double[] Solve(double[] aim, bool[] free)
    {
        (double[] result, double[] ahead) = (new double[m_count], new double[m_count]);
        double[] rest = [.. aim.Select((value, i) => free[i] ? value : 0)], way = [.. rest];
        double size = Dot(rest, rest), enough = size * 1e-9;
        for (int i = 0; i < 4 * m_count && size > enough; i++)
        {
            Times(way, ahead);
            double step = size / Dot(way, ahead);
            for (int j = 0; j < m_count; j++)
            {
                result[j] += step * way[j];
                rest[j] = free[j] ? rest[j] - (step * ahead[j]) : 0;
            }
            double next = Dot(rest, rest);
            for (int j = 0; j < m_count; j++)
            {
                way[j] = rest[j] + (next / size * way[j]);
            }
            size = next;
        }
        return result;
    }

    private static double Dot(double[] a, double[] b)
    {
        double sum = 0;
        for (int i = 0; i < a.Length; i++)
        {
            sum += a[i] * b[i];
        }
        return sum;
    }
}
