namespace Corvane.Input.Modifiers;

/// <summary>A dead zone in the shape of a circle.</summary>
public sealed class ModifierRadialDeadZone : ModifierDeadZone
{
    public override Vector3 Modify(Vector3 value, float deltaTime) => PassesRadially(value) ? value : default;
}
