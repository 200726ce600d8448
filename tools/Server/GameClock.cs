namespace Server;

/// <summary>The server's time. A test can set it forward, and everything that waits comes about at once.</summary>
public sealed class GameClock
{
    private long m_ahead;

    /// <summary>Unix time in milliseconds.</summary>
    public long Now => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds() + Interlocked.Read(ref m_ahead);

    public void Advance(TimeSpan time) => Interlocked.Add(ref m_ahead, (long)time.TotalMilliseconds);
}
