namespace Corvane.Race.Presentation;

/// <summary>Lets an object swell and shrink for ever, or grow while it travels and begin anew.</summary>
public sealed class ScalePulse : Component
{
    private readonly float m_from = 0.9f;
    private readonly float m_to = 1.1f;
    private readonly float m_seconds = 1;
    private readonly float m_offset;
    private readonly Vector3 m_travel;
    private readonly bool m_returns = true;
    private Vector3 m_origin;

    protected override void Awake() => m_origin = Transform.LocalPosition;

    /// <summary>An object that is still seen has its own size.</summary>
    protected override void OnDisable() => Transform.LocalScale = Vector3.One;

    protected override void LateUpdate()
    {
        float time = (float)((Time.Now + m_offset) / m_seconds % (m_returns ? 2 : 1)), share = time > 1 ? 2 - time : time;
        Transform.LocalScale = new Vector3(m_from + ((m_to - m_from) * share));
        if (m_travel != default)
        {
            Transform.LocalPosition = m_origin + (m_travel * share);
        }
    }
}
