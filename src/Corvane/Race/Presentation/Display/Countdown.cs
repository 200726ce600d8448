using System.Collections;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Kit;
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
    private readonly ViewTargetTeam? m_teamAViewTemplate;
    private readonly ViewTargetTeam? m_teamBViewTemplate;
    private float m_alphaCurveDuration;
    private float m_scaleCurveDuration;
    private int m_numberCount;
    private Routine? m_countDown;
    private ViewTargetTeam? m_teamAView;
    private ViewTargetTeam? m_teamBView;

    protected override void Awake() => (m_alphaCurveDuration, m_scaleCurveDuration) = (m_alphaCurve.LastTime, m_scaleCurve.LastTime);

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
        if (m_countDown is null or { IsDone: true } && SessionManager.CurrentSession is { } session)
        {
            m_countDown = StartRoutine(CountDown(session, useFixedTime));
        }
    }

    private void Event_OnCountdownInterrupted()
    {
        StopRoutine(m_countDown);
        m_countDown = null;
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
        double remaining = useFixedTime ? m_numberCount * MillisecondsPerCountdownIndex : session.StartTimeMilliseconds - session.FixedServerTimeMilliseconds;
        float interval = m_numberCount == 0 ? 0 : Math.Min((long)remaining / m_numberCount, MillisecondsPerCountdownIndex);
        for (int next = m_numberCount; useFixedTime ? remaining >= 1 : !session.IsRunning;)
        {
            remaining = useFixedTime ? remaining - (Time.FixedStep * 1000 * Time.UnscaledDelta * FramesPerSecond) : session.StartTimeMilliseconds - session.FixedServerTimeMilliseconds;
            bool isCounting = useFixedTime || session.GameState == Session.GameStateType.Starting;
            if (isCounting && next > 0 && remaining <= (long)(interval * next))
            {
                Show(m_countdownItems[next--], interval / 1000, isComplete: false);
            }
            else
            {
                yield return null;
            }
        }
        QXEventDispatch.GenerateEvent("OnFinishedRaceCountdown");
        MusicManager.Instance.OrNull()?.PlayLapMusic(RaceManager.Instance!.NumberOfLaps);
        Show(m_countdownItems[0], GoSeconds, isComplete: true);
    }

    private void Show(CountdownItem item, float seconds, bool isComplete)
    {
        UISoundEffectManager.Instance.OrNull()?.PlayAudioClip(item.AudioClip);
        StartRoutine(ShowItem(item, seconds, isComplete));
    }

    private IEnumerator ShowItem(CountdownItem item, float seconds, bool isComplete)
    {
        item.Item.SetActive(true);
        if (isComplete)
        {
            m_onCountdownComplete.Invoke();
        }
        for (float timer = 0; timer <= seconds; timer += Time.UnscaledDelta)
        {
            item.ItemAlpha = m_alphaCurve.Evaluate(timer / seconds * m_alphaCurveDuration);
            if (item.AnimateScale)
            {
                item.ItemScale = new Vector2(m_scaleCurve.Evaluate(timer / seconds * m_scaleCurveDuration));
            }
            yield return null;
        }
        item.Item.SetActive(false);
    }
}

/// <summary>A number of the countdown, or its last word.</summary>
public sealed class CountdownItem
{
    private readonly RectTransform m_rectTransform = null!;
    private readonly CanvasGroup m_canvasGroup = null!;
    private readonly bool m_animateScale;
    private readonly AudioClip? m_audioClip;

    public float ItemAlpha
    {
        get => m_canvasGroup.Alpha;
        set => m_canvasGroup.Alpha = value;
    }

    public Vector2 ItemScale
    {
        get => new(m_rectTransform.LocalScale.X, m_rectTransform.LocalScale.Y);
        set => m_rectTransform.LocalScale = new Vector3(value, 0);
    }

    public bool AnimateScale => m_animateScale;

    /// <summary>What is seen while the item is shown.</summary>
    public SceneObject Item => m_canvasGroup.SceneObject;

    public AudioClip? AudioClip => m_audioClip;
}
