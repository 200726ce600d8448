/*
 * Begin enters the state and starts Last, which adds unscaled time to m_timer and calls End once
 * m_duration is reached. End may also come earlier, from a caller or from OnDisable. Both check
 * m_isInState, so a second Begin or End in a row invokes no event.
 */
using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Something that holds for a while after it was begun.</summary>
public sealed class TimedState : Component
{
    private readonly float m_duration = 1;
    private readonly EngineEvent m_onBegin = new();
    private readonly EngineEvent m_onEnd = new();
    private float m_timer;
    private bool m_isInState;
    private Routine? m_state;

    /// <param name="canReenter">Whether the time begins anew if the state holds already.</param>
    public void Begin(bool canReenter)
    {
        // Last reads this field each frame, so 0 prolongs a running state without a second
        // routine: with a duration of 1, re-entry after 0.6 seconds ends it at about 1.6.
        m_timer = m_isInState && !canReenter ? m_timer : 0;
        if (!m_isInState)
        {
            m_isInState = true;
            m_onBegin.Invoke();
            m_state = StartRoutine(Last());
        }
    }

    public void End()
    {
        if (m_isInState)
        {
            StopRoutine(m_state);
            m_isInState = false;
            m_onEnd.Invoke();
        }
    }

    protected override void OnDisable() => End();

    private IEnumerator Last()
    {
        for (; m_timer < m_duration; m_timer += Time.UnscaledDelta)
        {
            yield return null;
        }
        End();
    }
}
