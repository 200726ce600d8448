using System.Collections;
using Corvane.Ui.Kit;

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
            yield return Fade(isOut: false);
            yield return new WaitForRealSeconds(m_timeToHoldMessageSeconds);
            yield return Fade(isOut: true);
        }
    }

    private IEnumerator Fade(bool isOut) => CurveSteps.Glide(m_fadeInOutTimeSeconds, share => m_fader.Alpha = share, isBackwards: isOut);
}
