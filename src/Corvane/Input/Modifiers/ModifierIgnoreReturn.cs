namespace Corvane.Input.Modifiers;

/// <summary>Holds the furthest point of a stick while it returns, until it is back at rest or on the other side.</summary>
public sealed class ModifierIgnoreReturn : InputModifier
{
    private float m_valuePrevious;

    public override float Modify(float value, float deltaTime)
    {
        bool returns = (value > 0 && value < m_valuePrevious) || (value < 0 && value > m_valuePrevious);
        return returns ? m_valuePrevious : m_valuePrevious = value;
    }

    public override void Reset() => m_valuePrevious = 0;
}
