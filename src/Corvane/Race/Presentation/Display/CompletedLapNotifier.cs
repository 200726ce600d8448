using System.Collections;
using Corvane.Localisation;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Counts the laps, and announces each new one.</summary>
public sealed class CompletedLapNotifier : Component
{
    private readonly Text m_lapDisplay = null!;
    private readonly Text m_notification = null!;
    private readonly CanvasGroup m_notificationGroup = null!;
    private readonly AnimationCurve m_alphaCurve = AnimationCurve.Constant(1);
    private readonly float m_animationDuration = 2;
    private readonly string m_finalLap = "LABEL_LAP_FINAL";
    private Routine? m_showingLapNotification;

    protected override void Awake()
    {
        m_notificationGroup.Alpha = 0;
        QXEventDispatch.RegisterInterest("CharacterLoadingComplete", this);
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_CharacterLoadingComplete()
    {
        RaceManager.Instance!.OnLapCompleted += ShowLapCompleteNotification;
        UpdateLapCounter();
    }

    private int UpdateLapCounter()
    {
        RaceManager race = RaceManager.Instance!;
        int lap = race.NumberOfLaps - race.LapsRemaining + 1;
        m_lapDisplay.Content = StringTable.GetString(Strings.LABEL_LAP_COUNTER, lap, race.NumberOfLaps);
        return lap;
    }

    private void ShowLapCompleteNotification(int lapsRemaining)
    {
        int lap = UpdateLapCounter();
        m_notification.Content = lapsRemaining == 1 ? StringTable.GetString(StringTable.GetStringID(m_finalLap)) : StringTable.GetString(Strings.LABEL_LAP_NUMBER, lap);
        StopRoutine(m_showingLapNotification);
        m_showingLapNotification = StartRoutine(ShowNotification());
    }

    private IEnumerator ShowNotification()
    {
        for (float time = 0; time < m_animationDuration; time += Time.UnscaledDelta)
        {
            m_notificationGroup.Alpha = m_alphaCurve.Evaluate(time / m_animationDuration);
            yield return null;
        }
        m_notificationGroup.Alpha = 0;
    }
}
