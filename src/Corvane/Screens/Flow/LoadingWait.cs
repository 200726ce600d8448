using System.Diagnostics;

namespace Corvane.Screens.Flow;

/// <summary>Watches what the start waits for: a long wait says its name in the log, and one without hope ends.</summary>
internal sealed class LoadingWait
{
    private static readonly TimeSpan s_reportedAfter = TimeSpan.FromSeconds(5);
    private static readonly TimeSpan s_hopelessAfter = TimeSpan.FromMinutes(1);

    private string? m_what;
    private long m_since;
    private bool m_isReported;

    /// <summary>Whether this is waited for, and for so long that the player should know.</summary>
    public bool IsLongFor(string what) => m_isReported && m_what == what;

    /// <summary>Something is waited for from now on, in place of what was before.</summary>
    public void For(string what) => (m_what, m_since, m_isReported) = (what, Stopwatch.GetTimestamp(), false);

    /// <summary>Nothing is waited for, or only the player.</summary>
    public void Over() => m_what = null;

    /// <summary>Looks how long it takes already; the name of the wait once it has no hope, else null.</summary>
    public string? FindHopeless()
    {
        if (m_what is not { } what || Stopwatch.GetElapsedTime(m_since) is var waited && waited < s_reportedAfter)
        {
            return null;
        }
        if (!m_isReported)
        {
            m_isReported = true;
            Log.Error($"The game still waits for {what}");                   // of mere warnings the players' logs know nothing
        }
        if (waited < s_hopelessAfter)
        {
            return null;
        }
        Over();
        return what;
    }
}
