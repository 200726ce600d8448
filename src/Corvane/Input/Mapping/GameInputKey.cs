using Tarvo.Enums;

namespace Corvane.Input.Mapping;

/// <summary>A game input from one gamepad, or, with -1, from any device.</summary>
public readonly record struct GameInputKey(GameInput GameInput, int JoystickIndex)
{
    public override int GetHashCode() => unchecked(((int)GameInput * 10) + JoystickIndex + 1);
}
