namespace Corvane.Ui.Kit;

/// <summary>Lets its element grow and shrink along a curve, on each axis at a pace and from a moment of its own.</summary>
public sealed class TransformScalerSingleCurve : Component
{
    private readonly bool m_useUnscaledTime;
    private readonly AnimationCurve m_animationCurve = AnimationCurve.Constant(1);
    private readonly Vector3 m_frequency = Vector3.One;
    private readonly Vector3 m_offset;
    private readonly Vector3 m_minScale = Vector3.One;
    private readonly Vector3 m_maxScale = Vector3.One;
    private Vector3 m_timerVal;
    private Vector3 m_origScale;

    protected override void OnEnable() => (m_timerVal, m_origScale) = (default, Transform.LocalScale);

    protected override void OnDisable() => Transform.LocalScale = m_origScale;

    protected override void Update()
    {
        m_timerVal += m_frequency * (m_useUnscaledTime ? Time.UnscaledDelta : Time.Delta);
        Vector3 time = m_timerVal + m_offset;
        var share = new Vector3(At(time.X), At(time.Y), At(time.Z));
        Transform.LocalScale = m_minScale + (share * (m_maxScale - m_minScale));
    }

    private float At(float time) => Maths.Clamp01(m_animationCurve.Evaluate(time));
}
