namespace Server.Races;

/// <summary>Lets something happen so many times at once, and so many times a second from then on.</summary>
internal sealed class Allowance(int atOnce, double perSecond)
{
    private double m_left = atOnce;
    private long m_lastAsked;

    /// <summary>Whether it may happen once more by now, in milliseconds.</summary>
    public bool Take(long now)
    {
        m_left = Math.Min(atOnce, m_left + ((now - m_lastAsked) * perSecond / 1000));
        m_lastAsked = now;
        bool isLeft = m_left >= 1;
        m_left -= isLeft ? 1 : 0;
        return isLeft;
    }
}
