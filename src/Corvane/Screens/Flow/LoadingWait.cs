using System.Diagnostics;

namespace Corvane.Screens.Flow;

/// <summary>Watches what the start waits for: a long wait says its name in the log, and one without hope ends.</summary>
internal sealed class LoadingWait
{
    private static readonly TimeSpan s_reportedAfter = TimeSpan.FromSeconds(5);
    private static readonly TimeSpan s_hopelessAfter = TimeSpan.FromMinutes(1);

    /// <summary>So much of a frame counts at most: the machine may have slept, or load slowly.</summary>
    private static readonly TimeSpan s_longestFrame = TimeSpan.FromSeconds(1);

    private string? m_what;
    private TimeSpan m_waited;
    private long m_lookedAt;
    private bool m_isReported;

    /// <summary>Whether this is waited for, and for so long that the player should know.</summary>
    public bool IsLongFor(string what) => m_isReported && m_what == what;

    /// <summary>Something is waited for from now on, in place of what was before.</summary>
    public void For(string what) => (m_what, m_waited, m_lookedAt, m_isReported) = (what, TimeSpan.Zero, Stopwatch.GetTimestamp(), false);

    /// <summary>Nothing is waited for, or only the player.</summary>
    public void Over() => m_what = null;

    /// <summary>Looks once a frame how long it takes already; the name of the wait once it has no hope, else null.</summary>
    public string? FindHopeless()
    {
        if (m_what is not { } what)
        {
            return null;
        }
        TimeSpan frame = Stopwatch.GetElapsedTime(m_lookedAt);
        m_lookedAt = Stopwatch.GetTimestamp();
        m_waited += frame < s_longestFrame ? frame : s_longestFrame;
        if (m_waited < s_reportedAfter)
        {
            return null;
        }
        if (!m_isReported)
        {
            m_isReported = true;
            Log.Error($"The game still waits for {what}");                   // of mere warnings the players' logs know nothing
        }
        if (m_waited < s_hopelessAfter)
        {
            return null;
        }
        Over();
        return what;
    }
}
