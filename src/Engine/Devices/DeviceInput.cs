using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Presses keys and moves the mouse in a player's place, as the system would tell it: for tests and for pictures of the running game.</summary>
public static unsafe class DeviceInput
{
    private static nint s_written;

    /// <summary>Connects a game to devices that only this class moves, with a picture of a known size.</summary>
    public static void Connect(GameHost host, int width, int height)
    {
        SDL_SetHint("SDL_VIDEO_DRIVER"u8, "offscreen"u8);
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        Screen.SetSize(width, height);
        DeviceEvents.Connect(host);
    }

    public static void Key(KeyCode key, bool down) => Push(new SDL_Event
    {
        key = new SDL_KeyboardEvent { type = down ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP, scancode = (SDL_Scancode)key, down = down },
    });

    /// <summary>Writes as a keyboard does, whatever keys the letters need.</summary>
    public static void Write(string text)
    {
        Marshal.FreeCoTaskMem(s_written);
        s_written = Marshal.StringToCoTaskMemUTF8(text);                    // read only when the next frame begins
        Push(new SDL_Event { text = new SDL_TextInputEvent { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = (byte*)s_written } });
    }

    /// <summary>Presses or lets go of a mouse button (1 is the left one) at a place counted from the lower left corner.</summary>
    public static void MouseButton(byte button, bool down, Vector2 place) => Push(new SDL_Event
    {
        button = new SDL_MouseButtonEvent
        {
            type = down ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP,
            button = button,
            down = down,
            x = place.X,
            y = Screen.Height - place.Y,
        },
    });

    public static void MoveMouse(Vector2 place) => Push(new SDL_Event
    {
        motion = new SDL_MouseMotionEvent { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = place.X, y = Screen.Height - place.Y },
    });

    /// <summary>Turns the mouse's wheel by so many notches; up is positive.</summary>
    public static void TurnWheel(float notches) => Push(new SDL_Event { wheel = new SDL_MouseWheelEvent { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, y = notches } });

    public static void Finger(ulong finger, SDL_EventType type, Vector2 place) => Push(new SDL_Event
    {
        tfinger = new SDL_TouchFingerEvent { type = type, fingerID = (SDL_FingerID)finger, x = place.X / Screen.Width, y = 1 - (place.Y / Screen.Height), pressure = 1 },
    });

    public static void LoseWindow() => Push(new SDL_Event { window = new SDL_WindowEvent { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST } });

    private static void Push(SDL_Event e)
    {
        if (!SDL_PushEvent(&e))
        {
            throw new InvalidOperationException($"The event is lost: {SDL_GetError()}");
        }
    }
}
