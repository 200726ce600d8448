namespace Corvane.Ui.Kit;

/// <summary>Shakes an element for a moment and puts it back.</summary>
public sealed class QXShake : Component
{
    private readonly RectTransform? m_target;
    private readonly bool m_shakeOnEnable;
    private readonly float m_duration = 0.4f;
    private readonly float m_intensityScale = 14;
    private readonly float m_shakesPerSecond = 11;
    private readonly EngineEvent m_onShakePerformed = new();
    private Vector2 m_originalPosition;
    private Routine? m_shakeRoutine;

    private RectTransform Target => m_target.OrNull() ?? (RectTransform)Transform;

    public void BeginShake()
    {
        EndShake();
        m_originalPosition = Target.AnchoredPosition;
        m_shakeRoutine = StartRoutine(CurveSteps.Glide(m_duration, share =>
        {
            float angle = share * m_duration * m_shakesPerSecond * MathF.Tau, strength = m_intensityScale * (1 - share);
            Target.AnchoredPosition = m_originalPosition + (new Vector2(MathF.Sin(angle), MathF.Sin(angle * 0.7f) / 3) * strength);
        }, () =>
        {
            EndShake();
            m_onShakePerformed.Invoke();
        }));
    }

    public void EndShake()
    {
        if (m_shakeRoutine is not null)
        {
            StopRoutine(m_shakeRoutine);
            m_shakeRoutine = null;
            Target.AnchoredPosition = m_originalPosition;
        }
    }

    protected override void OnEnable()
    {
        if (m_shakeOnEnable)
        {
            BeginShake();
        }
    }

    protected override void OnDisable() => EndShake();
}
