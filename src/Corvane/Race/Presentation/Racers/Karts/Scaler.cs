/*
 * Sets the object's local scale to the scale it had when enabled, times the curve's value at a
 * running timer. Activate starts the timer at either end of the curve, Update moves it on, and
 * Evaluate writes the scale on the chosen axes.
 */
namespace Corvane.Race.Presentation;

/// <summary>Lets its object grow or shrink along a curve.</summary>
public sealed class Scaler : Component
{
    private readonly AnimationCurve m_scaleCurve = AnimationCurve.Constant(1);
    private readonly bool m_scaleX = true;
    private readonly bool m_scaleY = true;
    private readonly bool m_scaleZ = true;
    private readonly bool m_activateOnEnable;
    private readonly bool m_deactivateOnComplete = true;
    private Vector3 m_originalScale = Vector3.One;
    private float m_timer;
    private bool m_shouldScale;
    private bool m_reverse;
    private bool m_complete;

    /// <summary>Comes when a run has ended.</summary>
    public event Action? ScaleComplete;

    /// <param name="reverse">Runs back from the curve's end.</param>
    public void Activate(bool reverse)
    {
        (m_reverse, m_shouldScale, m_complete, m_timer) = (reverse, true, false, reverse ? m_scaleCurve.LastTime : 0);
        Evaluate();
    }

    /// <summary>Stops, and is as large as at the start of the curve.</summary>
    public void Restore()
    {
        (m_shouldScale, m_timer) = (false, 0);
        Evaluate();
    }

    protected override void OnEnable()
    {
        (m_shouldScale, m_originalScale) = (false, Transform.LocalScale);
        if (m_activateOnEnable)
        {
            Activate(reverse: false);
        }
    }

    protected override void Update()
    {
        if (!m_shouldScale)
        {
            return;
        }
        m_timer += m_reverse ? -Time.Delta : Time.Delta;
        // The flag lets the event come once a run, even where m_deactivateOnComplete is off and
        // the timer runs on past the curve. All state is set before the event, so a handler may
        // call Activate and its new run stands.
        if (!m_complete && (m_reverse ? m_timer < 0 : m_timer > m_scaleCurve.LastTime))
        {
            m_complete = true;
            m_shouldScale = !m_deactivateOnComplete;
            ScaleComplete?.Invoke();
        }
        Evaluate();
    }

    /// <summary>
    /// The next OnEnable reads the scale again, so a size left half changed would become the new
    /// original.
    /// </summary>
    protected override void OnDisable() => Transform.LocalScale = m_originalScale;

    private void Evaluate()
    {
        float share = m_scaleCurve.Evaluate(m_timer);
        Transform.LocalScale = m_originalScale * new Vector3(m_scaleX ? share : 1, m_scaleY ? share : 1, m_scaleZ ? share : 1);
    }
}
