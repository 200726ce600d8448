namespace Corvane.Race.Net;

/// <summary>Counts what a peer sends in each second, and tells when that is more than an honest one ever would.</summary>
/// <param name="mostASecond">So much is let through.</param>
public sealed class FloodGate(int mostASecond)
{
    private long m_second;
    private long m_count;

    /// <summary>Counts so much more; false once the second has brought too much.</summary>
    public bool Admits(int amount)
    {
        long second = RealTimer.UTCTimeMilliseconds / 1000;
        (m_second, m_count) = (second, (second == m_second ? m_count : 0) + amount);
        return m_count <= mostASecond;
    }
}
