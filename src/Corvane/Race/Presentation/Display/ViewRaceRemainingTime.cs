using System.Globalization;
using Corvane.Race.Net;

namespace Corvane.Race.Presentation;

/// <summary>Counts the last seconds before the race server ends the race for those who are still on their way.</summary>
public sealed class ViewRaceRemainingTime : Component
{
    private readonly CanvasGroup m_containerGroup = null!;
    private readonly Text m_remainingTimeText = null!;
    private readonly RectTransform m_remainingTimeGauge = null!;
    private readonly EventPopUp m_popUp = null!;
    private readonly EngineEvent m_onTimeChange = new();
    private readonly int m_showTimeThreshold = 15;
    private readonly float m_fadeSeconds = 0.3f;

    /// <summary>The whole seconds that are read now.</summary>
    public int SecondsShown { get; private set; }

    protected override void OnEnable() => (m_containerGroup.Alpha, SecondsShown) = (0, -1);

    protected override void Update()
    {
        Session session = RaceScene.Session;
        float seconds = (session.EndTimeMilliseconds - session.ServerTimeMilliseconds) / 1000f;
        bool isShown = session is { IsRunning: true, EndTimeMilliseconds: > 0 } && seconds <= m_showTimeThreshold;
        if (isShown || m_containerGroup.Alpha > 0)
        {
            m_containerGroup.Alpha = Maths.MoveTowards(m_containerGroup.Alpha, isShown ? 1 : 0, Time.Delta / m_fadeSeconds);
            Show(Math.Max(0, seconds));
        }
    }

    private void Show(float seconds)
    {
        m_remainingTimeGauge.AnchorMax = new Vector2(Maths.Clamp01(seconds / m_showTimeThreshold), 1);
        if ((int)seconds != SecondsShown)
        {
            SecondsShown = (int)seconds;
            m_remainingTimeText.Content = SecondsShown.ToString(CultureInfo.CurrentCulture);
            EventPopUp.ShowNext(SecondsShown > 0 ? EventPopUp.PopUpType.HurryUp : EventPopUp.PopUpType.TimesUp);
            m_popUp.Setup();
            m_onTimeChange.Invoke();
        }
    }
}
