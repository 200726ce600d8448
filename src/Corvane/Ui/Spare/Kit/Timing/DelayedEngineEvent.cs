/*
 * Trigger starts a Wait routine, which counts itself in m_waiting, lets the delay pass in real
 * time and then invokes m_event. Unless m_blockMultipleTriggers is set, several waits can run side
 * by side, and each invokes the event.
 */
using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Does something a while after it was asked for, each time anew.</summary>
public sealed class DelayedEngineEvent : Component
{
    private readonly EngineEvent m_event = new();
    private readonly float m_delayTime;
    private readonly bool m_blockMultipleTriggers;
    private readonly bool m_triggerOnEnable;
    private int m_waiting;

    public void Trigger()
    {
        if (SceneObject.ActiveInHierarchy && !(m_blockMultipleTriggers && m_waiting > 0))
        {
            StartRoutine(Wait());
        }
    }

    protected override void OnEnable()
    {
        // Routines stopped by OnDisable never count themselves down, so the count begins anew
        // here; otherwise blocking could last for ever.
        m_waiting = 0;
        if (m_triggerOnEnable)
        {
            Trigger();
        }
    }

    protected override void OnDisable() => StopAllRoutines();

    private IEnumerator Wait()
    {
        m_waiting++;
        if (m_delayTime > 0)
        {
            yield return new WaitForRealSeconds(m_delayTime);
        }
        // Counted down before the event, so that a listener can call Trigger again even with
        // blocking on.
        m_waiting--;
        m_event.Invoke();
    }
}
