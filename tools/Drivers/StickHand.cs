using Engine;
using Engine.Tests;
using SDL;

/// <summary>Steers with the left stick of a gamepad, and fires with its south button.</summary>
internal sealed class StickHand : Hand
{
    private readonly VirtualGamepad m_gamepad = new();
    private float m_slant;

    protected override float Speed => 1 / 0.08f;

    /// <summary>A thumb pushes the stick as far as it goes, but up to 25 degrees above or below the line to the side.</summary>
    protected override float Aim(int side)
    {
        m_slant = side == 0 ? m_slant : Rng.Shared.Range(-25f, 25f) * MathF.PI / 180;
        return side;
    }

    protected override void Steer(float place)
    {
        m_gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, (short)(place * MathF.Cos(m_slant) * short.MaxValue));
        m_gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, (short)(Math.Abs(place) * MathF.Sin(m_slant) * short.MaxValue));
    }

    protected override void Fire(bool down) => m_gamepad.Press(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, down);
}
