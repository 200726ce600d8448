namespace Server;

/// <summary>
/// The server's time. It never goes back, also when somebody sets the machine's clock back. What the machine has slept through counts; a clock that was set forward looks the
/// same. A test can set it forward, and everything that waits comes about at once.
/// </summary>
/// <param name="machine">The machine's clock, and one that only ever goes on but stands still while the machine sleeps.</param>
public sealed class GameClock(TimeProvider machine)
{
    /// <summary>In milliseconds: the machine's two clocks never differ by the least of them without a reason, and nobody's lid is closed for longer than the most.</summary>
    private const long ShortestSleep = 1000, LongestSleep = 30L * 24 * 3_600_000;

    private readonly Lock m_lock = new();
    private readonly long m_start = machine.GetUtcNow().ToUnixTimeMilliseconds(), m_began = machine.GetTimestamp();

    /// <summary>In ticks: frames of a sixtieth of a second add up to whole seconds.</summary>
    private long m_ahead;

    /// <summary>How long the machine has slept, and what was left to explain between its clocks at the last look.</summary>
    private long m_slept, m_difference;

    private long? m_stopped;

    public GameClock()
        : this(TimeProvider.System)
    {
    }

    /// <summary>Unix time in milliseconds.</summary>
    public long Now
    {
        get
        {
            lock (m_lock)
            {
                return Awake + m_slept;
            }
        }
    }

    /// <summary>The same without what the machine has slept through since the start: races go on where they were.</summary>
    public long Awake
    {
        get
        {
            lock (m_lock)
            {
                Look();
                return m_start + (m_stopped ?? Running) + (Interlocked.Read(ref m_ahead) / TimeSpan.TicksPerMillisecond);
            }
        }
    }

    private long Running => (long)machine.GetElapsedTime(m_began).TotalMilliseconds;

    /// <summary>From now on time only passes when it is set forward.</summary>
    public void Stop() => m_stopped = Running;

    public void Advance(TimeSpan time) => Interlocked.Add(ref m_ahead, time.Ticks);

    /// <summary>Those who run the races look many times a second, so that what lies between two looks is a sleep, or a clock that was set.</summary>
    private void Look()
    {
        long difference = machine.GetUtcNow().ToUnixTimeMilliseconds() - m_start - Running, jump = difference - m_difference;
        if (Math.Abs(jump) < ShortestSleep)
        {
            return;
        }
        m_difference = difference;
        m_slept += m_stopped is null && jump is > 0 and <= LongestSleep ? jump : 0;
    }
}
