namespace Corvane.Screens.Developer;

/// <summary>A figure of the running game, with its values of the last frames.</summary>
/// <param name="name">What is measured.</param>
/// <param name="read">Gives the value of now.</param>
/// <param name="format">Writes one.</param>
/// <param name="shown">Which values are told, one after the other.</param>
public sealed class QXProfilerData(string name, Func<double> read, Func<double, string> format, params SampleType[] shown)
{
    public const int SampleBufferSizeMax = 60;

    private readonly double[] m_samples = new double[SampleBufferSizeMax];
    private int m_count;
    private int m_next;

    public string DisplayName => name;

    public bool IsVisible { get; set; } = true;

    public void Sample()
    {
        m_samples[m_next] = read();
        m_next = (m_next + 1) % SampleBufferSizeMax;
        m_count = Math.Min(m_count + 1, SampleBufferSizeMax);
    }

    /// <summary>Forgets what was measured before a pause.</summary>
    public void Clear() => (m_count, m_next) = (0, 0);

    public double Get(SampleType type)
    {
        if (m_count == 0)
        {
            return 0;
        }
        (double sum, double least, double most) = (0, double.MaxValue, double.MinValue);
        foreach (double value in m_samples.AsSpan(0, m_count))
        {
            (sum, least, most) = (sum + value, Math.Min(least, value), Math.Max(most, value));
        }
        return type switch
        {
            SampleType.Average => sum / m_count,
            SampleType.Min => least,
            SampleType.Max => most,
            _ => m_samples[(m_next + SampleBufferSizeMax - 1) % SampleBufferSizeMax],
        };
    }

    public string ToFormattedString() => m_count == 0 ? "NA" : string.Join(" / ", shown.Select(type => format(Get(type))));
}
