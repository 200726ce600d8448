/*
 * Flips the sign of a value, so 0.7 becomes -0.7.
 */
namespace Corvane.Input.Modifiers;

public sealed class ModifierInvert : InputModifier
{
    public override float Modify(float value, float deltaTime) => -value;
}
