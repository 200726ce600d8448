using System.Collections;
using Corvane.Race.Net;

namespace Corvane.Race.Presentation;

/// <summary>Counts the racers in: before the start by the race's clock, after a pause by its own.</summary>
public sealed class Countdown : Component
{
    private const int MillisecondsPerCountdownIndex = 1000;

    /// <summary>The first one says go; the others are the numbers from one up.</summary>
    private readonly CountdownItem[] m_countdownItems = [];
    private readonly SceneObject m_panel = null!;
    private readonly Image[] m_lamps = [];
    private readonly Sprite m_lampOn = null!;
    private readonly Sprite m_lampOff = null!;
    private readonly float m_goSeconds = 1.2f;
    private Routine? m_countDown;
    private bool m_isCounting;

    protected override void Awake() => m_panel.SetActive(false);

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest("OnStartRaceCountdown", this);
        QXEventDispatch.RegisterInterest("OnCountdownInterrupted", this);
    }

    protected override void OnDisable()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        Event_OnCountdownInterrupted();
    }

    private void Event_OnStartRaceCountdown(bool useFixedTime)
    {
        if (!m_isCounting)
        {
            m_isCounting = true;
            m_countDown = StartRoutine(CountDown(useFixedTime));
        }
    }

    private void Event_OnCountdownInterrupted()
    {
        StopRoutine(m_countDown);
        m_isCounting = false;
        m_panel.OrNull()?.SetActive(false);
    }

    private IEnumerator CountDown(bool useFixedTime)
    {
        int numbers = m_countdownItems.Length - 1, next = numbers;
        double end = Time.UnscaledNow + (next * MillisecondsPerCountdownIndex / 1000.0);
        double interval = Math.Min(MillisecondsPerCountdownIndex, Remaining(useFixedTime, end) / Math.Max(1, next));
        while (!IsOver(useFixedTime, end))
        {
            if (next > 0 && Remaining(useFixedTime, end) <= interval * next)
            {
                m_panel.SetActive(true);
                m_countdownItems[next--].Show((float)interval / 1000);
                LightLamps(numbers - next);
                continue;
            }
            yield return null;
        }
        m_isCounting = false;
        m_countdownItems[0].Show(m_goSeconds);
        QXEventDispatch.GenerateEvent("OnFinishedRaceCountdown");
        yield return new WaitForRealSeconds(m_goSeconds);
        m_panel.SetActive(false);
    }

    private void LightLamps(int count)
    {
        for (int i = 0; i < m_lamps.Length; i++)
        {
            m_lamps[i].Sprite = i < count ? m_lampOn : m_lampOff;
        }
    }

    private static double Remaining(bool useFixedTime, double end) => useFixedTime ? (end - Time.UnscaledNow) * 1000
        : SessionManager.CurrentSession is { } session ? session.StartTimeMilliseconds - session.FixedServerTimeMilliseconds : 0;

    private static bool IsOver(bool useFixedTime, double end) => useFixedTime ? Time.UnscaledNow >= end : SessionManager.CurrentSession is not { IsRunning: false };
}

/// <summary>A number of the countdown.</summary>
public sealed class CountdownItem : Component
{
    private readonly CanvasGroup m_canvasGroup = null!;
    private readonly AnimationCurve m_alphaCurve = AnimationCurve.Constant(1);
    private readonly AnimationCurve m_scaleCurve = AnimationCurve.Constant(1);

    public void Show(float seconds)
    {
        SceneObject.SetActive(true);
        StartRoutine(Steps(seconds));
    }

    private IEnumerator Steps(float seconds)
    {
        for (float time = 0; time < seconds; time += Time.UnscaledDelta)
        {
            m_canvasGroup.Alpha = m_alphaCurve.Evaluate(time / seconds);
            Transform.LocalScale = new Vector3(m_scaleCurve.Evaluate(time / seconds));
            yield return null;
        }
        SceneObject.SetActive(false);
    }
}
