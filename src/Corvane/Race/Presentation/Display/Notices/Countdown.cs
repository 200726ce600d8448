using System.Collections;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Quillon.Objects;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Counts the racers in: before the start by the race's clock, after a pause by its own.</summary>
public sealed class Countdown : Component
{
    private const long MillisecondsPerCountdownIndex = 1000;
    private const float GoSeconds = 2;

    /// <summary>A race that goes on after a pause counts a fixed step in each frame, of which there are meant to be sixty a second.</summary>
    private const float FramesPerSecond = 60;

    /// <summary>The first one says go; the others are the numbers from one up.</summary>
    private readonly CountdownItem[] m_countdownItems = [];
    private readonly AnimationCurve m_alphaCurve = new();
    private readonly AnimationCurve m_scaleCurve = new();
    private readonly EngineEvent m_onCountdownComplete = new();
    private readonly CanvasGroup? m_covered;
    private readonly ViewTargetTeam? m_teamAViewTemplate;
    private readonly ViewTargetTeam? m_teamBViewTemplate;
    private int m_numberCount;
    private Routine? m_countDown;
    private Routine? m_uncovering;
    private ViewTargetTeam? m_teamAView;
    private ViewTargetTeam? m_teamBView;

    protected override void OnEnable()
    {
        m_numberCount = m_countdownItems.Length - 1;
        foreach (string name in (string[])["OnStartRaceCountdown", "OnCountdownInterrupted", "ShowTeamA", "ShowTeamB", "HideTeamA", "HideTeamB"])
        {
            QXEventDispatch.RegisterInterest(name, this);
        }
    }

    protected override void OnDisable()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        Event_OnCountdownInterrupted();
    }

    private void Event_OnStartRaceCountdown(bool useFixedTime)
    {
        if (m_countDown is null or { IsDone: true })
        {
            m_countDown = StartRoutine(CountDown(RaceScene.Session, useFixedTime));
        }
    }

    private void Event_OnCountdownInterrupted()
    {
        this.SafeStopRoutine(ref m_countDown);
        SetCovered(false);
    }

    private void Event_ShowTeamA() => ShowTeam(ref m_teamAView, m_teamAViewTemplate, Team.TeamA);

    private void Event_ShowTeamB() => ShowTeam(ref m_teamBView, m_teamBViewTemplate, Team.TeamB);

    private void Event_HideTeamA() => m_teamAView.OrNull()?.SetActive(false);

    private void Event_HideTeamB() => m_teamBView.OrNull()?.SetActive(false);

    private static void ShowTeam(ref ViewTargetTeam? view, ViewTargetTeam? template, Team team)
    {
        if (template.OrNull() is null)
        {
            return;
        }
        view = view.OrNull() ?? Instantiate(template!);
        view.SetActive(true);
        view.Setup(new ViewTargetTeamParameters { TargetTeam = team });
    }

    private IEnumerator CountDown(Session session, bool useFixedTime)
    {
        StopRoutine(m_uncovering);
        SetCovered(true);
        double remaining = useFixedTime ? m_numberCount * MillisecondsPerCountdownIndex : session.StartTimeMilliseconds - session.FixedServerTimeMilliseconds;
        float interval = m_numberCount == 0 ? 0 : Math.Min((long)remaining / m_numberCount, MillisecondsPerCountdownIndex);
        for (int next = m_numberCount; useFixedTime ? remaining >= 1 : !session.IsRunning;)
        {
            remaining = useFixedTime ? remaining - (Time.UsualFixedStep * 1000 * Time.UnscaledDelta * FramesPerSecond) : session.StartTimeMilliseconds - session.FixedServerTimeMilliseconds;
            bool isCounting = useFixedTime || session.GameState == Session.GameStateType.Starting;
            if (isCounting && next > 0 && remaining <= (long)(interval * next))
            {
                Show(m_countdownItems[next--], interval / 1000);
            }
            else
            {
                yield return null;
            }
        }
        QXEventDispatch.GenerateEvent(EventNames.OnFinishedRaceCountdown);
        MusicManager.Instance.OrNull()?.PlayLapMusic(RaceScene.Rules.NumberOfLaps);
        Show(m_countdownItems[0], GoSeconds);
        m_onCountdownComplete.Invoke();
        m_uncovering = StartRoutine(Uncover());
    }

    private IEnumerator Uncover()
    {
        yield return new WaitForRealSeconds(GoSeconds);
        SetCovered(false);
    }

    /// <summary>What has its place where the countdown stands waits until that has gone.</summary>
    private void SetCovered(bool covered)
    {
        if (m_covered != null)
        {
            m_covered.Alpha = covered ? 0 : 1;
        }
    }

    private void Show(CountdownItem item, float seconds)
    {
        UISoundEffectManager.Instance.OrNull()?.PlayAudioClip(item.AudioClip);
        StartRoutine(item.Show(seconds, m_alphaCurve, m_scaleCurve));
    }
}
