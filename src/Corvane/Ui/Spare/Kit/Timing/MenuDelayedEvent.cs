using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Does something a while after it was shown. It does that once, until it is stopped or hidden.</summary>
public sealed class MenuDelayedEvent : Component
{
    private readonly bool m_startTimerOnEnable = true;
    private readonly float m_wait;
    private readonly bool m_waitUnscaledTime = true;
    private readonly EngineEvent m_OnWaitOver = new();
    private Routine? m_timer;

    public void StartTimer() => m_timer ??= StartRoutine(Wait());

    public void StopTimer()
    {
        StopRoutine(m_timer);
        m_timer = null;
    }

    protected override void OnEnable()
    {
        if (m_startTimerOnEnable && m_wait > 0)
        {
            StartTimer();
        }
    }

    protected override void OnDisable() => StopTimer();

    private IEnumerator Wait()
    {
        yield return m_waitUnscaledTime ? new WaitForRealSeconds(m_wait) : new WaitForSeconds(m_wait);
        m_OnWaitOver.Invoke();
    }
}
