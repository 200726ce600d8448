/*
 * Scales a value by a factor; the default of 1 changes nothing.
 */
namespace Corvane.Input.Modifiers;

public sealed class ModifierMultiplier : InputModifier
{
    private float m_multiplier = 1;

    public override float Modify(float value, float deltaTime) => m_multiplier * value;
}
