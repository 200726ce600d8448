namespace Corvane.Input.Modifiers;

/// <summary>Turns every value on one side of zero into the same one.</summary>
public sealed class ModifierSetDelta : InputModifier
{
    private float m_newDelta;

    public override float Modify(float value, float deltaTime) => value * m_newDelta > 0 ? m_newDelta : value;
}
