namespace Corvane.Race.Net;

/// <summary>A mean over the last samples that leaves out those far from the middle one.</summary>
public sealed class LatencyCalculator
{
    /// <summary>Enough for a single bad answer to stand out, few enough to follow a way that changes.</summary>
    private const int MaxEntries = 12;

    private readonly double[] m_offsets = new double[MaxEntries];
    private readonly double[] m_sortedOffsets = new double[MaxEntries];
    private int m_currentEntry;
    private int m_maxEntries;
    private bool m_dirty = true;
    private double m_value;

    /// <summary>The mean of the samples that lie within one standard deviation of their median; not a number without any.</summary>
    public double Value
    {
        get
        {
            if (m_dirty)
            {
                m_value = Calculate();
                m_dirty = false;
            }
            return m_value;
        }
    }

    public void Add(double value)
    {
        m_offsets[m_currentEntry] = value;
        m_currentEntry = (m_currentEntry + 1) % MaxEntries;
        m_maxEntries = Math.Min(m_maxEntries + 1, MaxEntries);
        m_dirty = true;
    }

    public void Reset() => (m_currentEntry, m_maxEntries, m_dirty) = (0, 0, true);

    private double Calculate()
    {
        Span<double> sorted = m_sortedOffsets.AsSpan(0, m_maxEntries);
        m_offsets.AsSpan(0, m_maxEntries).CopyTo(sorted);
        sorted.Sort();
        int middle = sorted.Length / 2;
        double median = sorted.IsEmpty ? 0 : sorted.Length % 2 == 1 ? sorted[middle] : (sorted[middle - 1] + sorted[middle]) / 2;
        double mean = Mean(sorted, 0, double.PositiveInfinity);
        double squares = 0;
        foreach (double value in sorted)
        {
            squares += (value - mean) * (value - mean);
        }
        return Mean(sorted, median, Math.Sqrt(squares / sorted.Length));
    }

    private static double Mean(Span<double> values, double around, double furthest)
    {
        (double sum, int count) = (0, 0);
        foreach (double value in values)
        {
            if (Math.Abs(value - around) <= furthest)
            {
                (sum, count) = (sum + value, count + 1);
            }
        }
        return sum / count;
    }
}
