using Corvane.Backend;
using Corvane.Backend.Requests;

namespace Corvane.Meta;

/// <summary>Says when a service may ask the server by itself: one question at a time, and after each answer that changed nothing a longer wait.</summary>
/// <param name="firstWait">Seconds after the first answer that changed nothing.</param>
/// <param name="longestWait">Seconds that no wait exceeds.</param>
internal sealed class RequestPace(double firstWait = 10, double longestWait = 600)
{
    private double m_wait;
    private double m_next;
    private bool m_isAsking;

    /// <summary>Tells whether a race is loading or under way, which no answer should change.</summary>
    public static Func<bool>? IsRacing { get; set; }

    /// <summary>Never without a server that knows the player.</summary>
    public bool MayAsk => IsTime && !RESTClient.IsOffline && AccountManager.IsAccountIdValid;

    /// <summary>The same for those who ask somebody else.</summary>
    public bool IsTime => !m_isAsking && Time.UnscaledNow >= m_next && IsRacing?.Invoke() != true;

    public void Ask() => m_isAsking = true;

    public void TakeAnswer(bool hasHelped)
    {
        m_isAsking = false;
        m_wait = hasHelped ? 0 : Math.Clamp(2 * m_wait, firstWait, longestWait);
        m_next = hasHelped ? 0 : Time.UnscaledNow + m_wait;
    }
}
