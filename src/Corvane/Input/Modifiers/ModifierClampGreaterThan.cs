/*
 * Keeps a value from falling below a minimum: with 0.2, 0.1 becomes 0.2.
 */
namespace Corvane.Input.Modifiers;

public sealed class ModifierClampGreaterThan : InputModifier
{
    private readonly float m_minimum;

    public override float Modify(float value, float deltaTime) => value > m_minimum ? value : m_minimum;
}
