using System.Collections;

namespace Corvane.Screens.Lobby;

/// <summary>Shows one line after another, each fading in and out.</summary>
public sealed class MatchMakingMessageWidget : Component
{
    private readonly Text m_msgText = null!;
    private readonly CanvasGroup m_fader = null!;
    private readonly float m_timeToHoldMessageSeconds = 1;
    private readonly float m_fadeInOutTimeSeconds = 0.3f;

    /// <summary>The line being shown; the next search goes on after it.</summary>
    private int m_localCounter;

    protected override void OnEnable()
    {
        m_fader.Alpha = 0;
        StartRoutine(RotateMessages());
    }

    private IEnumerator RotateMessages()
    {
        for (; ; m_localCounter++)
        {
            m_msgText.Content = MatchMakingMessageManager.GetMessage(m_localCounter);
            yield return FadeTo(1);
            yield return new WaitForRealSeconds(m_timeToHoldMessageSeconds);
            yield return FadeTo(0);
        }
    }

    private IEnumerator FadeTo(float alpha)
    {
        for (float time = 0; time < m_fadeInOutTimeSeconds; time += Time.UnscaledDelta)
        {
            m_fader.Alpha = Math.Abs(1 - alpha - (time / m_fadeInOutTimeSeconds));
            yield return null;
        }
        m_fader.Alpha = alpha;
    }
}
