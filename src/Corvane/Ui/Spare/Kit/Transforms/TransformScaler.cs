namespace Corvane.Ui.Kit;

/// <summary>Lets its object swell and shrink evenly between two sizes; it begins at the larger one.</summary>
public sealed class TransformScaler : Component
{
    private readonly bool m_useUnscaledTime;

    /// <summary>Half rounds a second for each axis.</summary>
    private readonly Vector3 m_frequency = Vector3.One;

    /// <summary>Where on the round each axis begins, in half rounds.</summary>
    private readonly Vector3 m_offset;
    private readonly Vector3 m_minScale = Vector3.One;
    private readonly Vector3 m_maxScale = Vector3.One;
    private Vector3 m_origScale;
    private float m_timerVal;

    protected override void OnEnable() => (m_origScale, m_timerVal) = (Transform.LocalScale, 0);

    protected override void OnDisable() => Transform.LocalScale = m_origScale;

    protected override void Update()
    {
        m_timerVal += CurveSteps.Step(isGameTime: !m_useUnscaledTime);
        Vector3 angle = ((m_frequency * m_timerVal) + m_offset) * MathF.PI;
        Vector3 share = (new Vector3(MathF.Cos(angle.X), MathF.Cos(angle.Y), MathF.Cos(angle.Z)) + Vector3.One) / 2;
        Transform.LocalScale = m_minScale + ((m_maxScale - m_minScale) * share);
    }
}
