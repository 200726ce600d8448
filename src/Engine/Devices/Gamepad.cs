using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A connected gamepad and where its sticks and triggers stand.</summary>
internal sealed unsafe class Gamepad(uint device, string name)
{
    public uint Device { get; } = device;

    public string Name { get; } = name;

    /// <summary>Left stick right and up, right stick right and up, left and right trigger.</summary>
    public float[] Axes { get; } = new float[Input.GamepadAxes];

    public bool CanRumble => Handle != null && SDL_GetBooleanProperty(SDL_GetGamepadProperties(Handle), SDL_PROP_GAMEPAD_CAP_RUMBLE_BOOLEAN, false);

    private SDL_Gamepad* Handle => SDL_GetGamepadFromID((SDL_JoystickID)Device);

    public void Rumble(float heavy, float light, float seconds) =>
        SDL_RumbleGamepad(Handle, (ushort)(Maths.Clamp01(heavy) * ushort.MaxValue), (ushort)(Maths.Clamp01(light) * ushort.MaxValue), (uint)(seconds * 1000));
}
