using System.Diagnostics;

namespace Server;

/// <summary>The server's time. It never goes back. A test can set it forward, and everything that waits comes about at once.</summary>
public sealed class GameClock
{
    private readonly long m_start = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
    private readonly Stopwatch m_running = Stopwatch.StartNew();

    /// <summary>In ticks: frames of a sixtieth of a second add up to whole seconds.</summary>
    private long m_ahead;

    /// <summary>Unix time in milliseconds.</summary>
    public long Now => m_start + m_running.ElapsedMilliseconds + (Interlocked.Read(ref m_ahead) / TimeSpan.TicksPerMillisecond);

    /// <summary>From now on time only passes when it is set forward.</summary>
    public void Stop() => m_running.Stop();

    public void Advance(TimeSpan time) => Interlocked.Add(ref m_ahead, time.Ticks);
}
