using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Counts the laps, announces each new one, and changes the music for the last.</summary>
public sealed class CompletedLapNotifier : Component
{
    private const float AnimationSeconds = 1;

    /// <summary>The first one belongs to the last lap, the second to the one before, and so on.</summary>
    private readonly CompletedLapNotification[] m_completedLapNotifications = [];
    private readonly CompletedLapNotification? m_defaultLapNotification;
    private readonly AnimationCurve m_alphaCurve = new();
    private readonly AnimationCurve m_scaleCurve = new();
    private readonly AudioClip? m_lapCompleteAudioClip;
    private readonly AudioClip? m_finalLapAudioClip;
    private readonly Text m_lapDisplay = null!;
    private Routine? m_showingLapNotification;
    private int m_lapNumber;

    protected override void OnEnable()
    {
        RaceScene.Rules.OnLapCompleted += ShowLapCompleteNotification;
        UpdateLapCounter();
    }

    protected override void OnDisable()
    {
        StopRoutine(m_showingLapNotification);
        RaceManager.Instance?.OnLapCompleted -= ShowLapCompleteNotification;
    }

    private void UpdateLapCounter()
    {
        RaceManager race = RaceScene.Rules;
        m_lapNumber = race.NumberOfLaps - race.LapsRemaining + 1;
        m_lapDisplay.Content = StringTable.GetString(Strings.LABEL_LAP_COUNTER, m_lapNumber, race.NumberOfLaps);
    }

    private void ShowLapCompleteNotification(int lapsRemaining)
    {
        bool isPractice = RaceScene.Session.RaceType is RaceType.Private or RaceType.Practice;
        CompletedLapNotification? notification;
        if (lapsRemaining == 1)
        {
            UISoundEffectManager.Instance.OrNull()?.PlayAudioClip(m_finalLapAudioClip);
            MusicManager.Instance.OrNull()?.PlayFinalLapMusic(pause: true);
            notification = m_completedLapNotifications.FirstOrDefault() ?? (isPractice ? null : m_defaultLapNotification);
        }
        else
        {
            if (!isPractice)
            {
                UISoundEffectManager.Instance.OrNull()?.PlayAudioClip(m_lapCompleteAudioClip);
            }
            if (lapsRemaining <= 0)
            {
                return;
            }
            notification = isPractice ? m_defaultLapNotification : m_completedLapNotifications.ElementAtOrDefault(lapsRemaining - 1) ?? m_defaultLapNotification;
        }
        UpdateLapCounter();
        if (notification is not null)
        {
            notification.Text.Content = StringTable.GetString(Strings.LABEL_LAP_NUMBER, m_lapNumber);
            m_showingLapNotification = StartRoutine(notification.Show(AnimationSeconds, m_alphaCurve, m_scaleCurve));
        }
    }
}
