/*
 * Keeps a value from rising above a maximum: with 0.8, 1 becomes 0.8.
 */
namespace Corvane.Input.Modifiers;

public sealed class ModifierClampLessThan : InputModifier
{
    private readonly float m_maximum;

    public override float Modify(float value, float deltaTime) => value < m_maximum ? value : m_maximum;
}
