namespace Corvane.Input.Modifiers;

/// <summary>A gate that opens when an input has gone far enough and closes only when it has come well back.</summary>
public class ModifierDeadZone : InputModifier
{
    private float m_openGateValue = 0.5f;
    private float m_closeGateValue = 0.4f;
    private bool m_invertDeadZone;
    private bool m_gateOpen;

    public override float Modify(float value, float deltaTime) => Passes(Math.Abs(value), m_openGateValue, m_closeGateValue) ? value : 0;

    public override Vector3 Modify(Vector3 value, float deltaTime) => Passes(value.Length(), m_openGateValue, m_closeGateValue) ? value : default;

    public override void Reset() => m_gateOpen = false;

    /// <summary>The gate for a vector whose third component does not count.</summary>
    protected bool PassesRadially(Vector3 value) =>
        Passes((value.X * value.X) + (value.Y * value.Y), m_openGateValue * m_openGateValue, m_closeGateValue * m_closeGateValue);

    private bool Passes(float magnitude, float open, float close)
    {
        bool opens = m_invertDeadZone ? magnitude <= open : magnitude >= open;
        bool closes = m_invertDeadZone ? magnitude >= close : magnitude <= close;
        return m_gateOpen = m_gateOpen ? !closes : opens;
    }
}
