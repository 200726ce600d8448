namespace Corvane.Ui.Kit;

/// <summary>Grows and shrinks its object as a curve says, forwards or backwards.</summary>
public sealed class Scaler : Component
{
    private readonly AnimationCurve m_scaleCurve = AnimationCurve.Linear(0, 0, 0.2f, 1);
    private readonly bool m_scaleX = true;
    private readonly bool m_scaleY = true;
    private readonly bool m_scaleZ = true;
    private readonly bool m_activateOnEnable;
    private readonly bool m_deactivateOnComplete = true;
    private float m_timer;
    private Vector3 m_originalScale = Vector3.One;
    private bool m_shouldScale;
    private bool m_reverse;
    private bool m_complete;

    /// <summary>Comes when the curve has run to its end, or back to its start.</summary>
    public event Action? ScaleComplete;

    public void Activate(bool reverse)
    {
        (m_reverse, m_shouldScale, m_complete) = (reverse, true, false);
        m_timer = reverse ? m_scaleCurve.LastTime : 0;
        Evaluate();
    }

    /// <summary>Stops, and gives the object the size that the curve begins with.</summary>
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

    protected override void OnDisable() => Transform.LocalScale = m_originalScale;

    protected override void Update()
    {
        if (!m_shouldScale)
        {
            return;
        }
        m_timer += m_reverse ? -Time.Delta : Time.Delta;
        if (!m_complete && (m_reverse ? m_timer < 0 : m_timer > m_scaleCurve.LastTime))
        {
            (m_complete, m_shouldScale) = (true, !m_deactivateOnComplete);
            Evaluate();
            ScaleComplete?.Invoke();
            return;
        }
        Evaluate();
    }

    private void Evaluate()
    {
        float size = m_scaleCurve.Evaluate(m_timer);
        Vector3 now = Transform.LocalScale;
        Transform.LocalScale = new Vector3(m_scaleX ? size * m_originalScale.X : now.X, m_scaleY ? size * m_originalScale.Y : now.Y, m_scaleZ ? size * m_originalScale.Z : now.Z);
    }
}
