using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Tests;

/// <summary>A gamepad that the system believes in.</summary>
public sealed unsafe class VirtualGamepad : IDisposable
{
    private static (ushort Heavy, ushort Light) s_shaking;

    private readonly SDL_JoystickID m_id;
    private readonly SDL_Joystick* m_joystick;
    private bool m_unplugged;

    public VirtualGamepad()
    {
        var description = new SDL_VirtualJoystickDesc
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc),
            type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
            naxes = 6,
            nbuttons = 15,
            button_mask = (1 << 15) - 1,
            axis_mask = (1 << 6) - 1,
            Rumble = &Rumble,
        };
        m_id = SDL_AttachVirtualJoystick(&description);
        m_joystick = SDL_OpenJoystick(m_id);
        Check(m_joystick != null);
    }

    /// <summary>How strongly the two motors of the last gamepad that was shaken turn.</summary>
    public static (ushort Heavy, ushort Light) Shaking => s_shaking;

    public void Press(SDL_GamepadButton button, bool down) => Check(SDL_SetJoystickVirtualButton(m_joystick, (int)button, down));

    public void Tilt(SDL_GamepadAxis axis, short value) => Check(SDL_SetJoystickVirtualAxis(m_joystick, (int)axis, value));

    /// <summary>Pulls the plug.</summary>
    public void Dispose()
    {
        if (!m_unplugged)
        {
            m_unplugged = true;
            SDL_DetachVirtualJoystick(m_id);
            SDL_CloseJoystick(m_joystick);
        }
    }

    private static void Check(bool worked)
    {
        if (!worked)
        {
            throw new InvalidOperationException(SDL_GetError());
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Rumble(nint userData, ushort heavy, ushort light)
    {
        s_shaking = (heavy, light);
        return true;
    }
}
