using Corvane.Backend;
using Corvane.Backend.Requests;

namespace Corvane.Meta;

/// <summary>Says when a service may ask the server by itself: one question at a time, and after each answer that changed nothing a longer wait.</summary>
internal sealed class RequestPace
{
    private const double FirstWait = 10;
    private const double LongestWait = 600;

    private double m_wait = FirstWait;
    private double m_next;
    private bool m_isAsking;

    /// <summary>Tells whether a race is loading or under way, which no answer should change.</summary>
    public static Func<bool>? IsRacing { get; set; }

    /// <summary>Never without a server that knows the player.</summary>
    public bool MayAsk => !m_isAsking && Time.UnscaledNow >= m_next && !RESTClient.IsOffline && AccountManager.IsAccountIdValid && IsRacing?.Invoke() != true;

    public void Ask() => m_isAsking = true;

    public void TakeAnswer(bool hasHelped)
    {
        m_isAsking = false;
        m_next = hasHelped ? 0 : Time.UnscaledNow + m_wait;
        m_wait = hasHelped ? FirstWait : Math.Min(2 * m_wait, LongestWait);
    }
}
