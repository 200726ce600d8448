using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL3;

namespace Engine;

/// <summary>Takes what window and devices tell, once a frame, and passes it on to input, screen and game.</summary>
public sealed unsafe class DeviceEvents
{
    private static readonly KeyCode[] s_mouseButtons = [KeyCode.None, KeyCode.MouseLeft, KeyCode.MouseMiddle, KeyCode.MouseRight, KeyCode.MouseBack, KeyCode.MouseForward];

    private readonly GameHost m_host;
    private readonly Dictionary<SDL_JoystickID, nint> m_gamepads = [];
    private bool m_minimised;

    private DeviceEvents(GameHost host) => m_host = host;

    /// <summary>Connects a game to the real devices of this machine.</summary>
    public static void Connect(GameHost host)
    {
        // the fingers are read themselves, not as a mouse that follows them
        SDL_SetHint("SDL_TOUCH_MOUSE_EVENTS"u8, "0"u8);
        SDL_SetHint("SDL_JOYSTICK_ALLOW_BACKGROUND_EVENTS"u8, "0"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_EVENTS | SDL_InitFlags.SDL_INIT_GAMEPAD))
        {
            Log.Warning($"No gamepads: {SDL_GetError()}");
        }
        Application.IsFocused = true;
        var events = new DeviceEvents(host);
        using (SDLArray<SDL_JoystickID>? present = SDL_GetGamepads())
        {
            for (int i = 0; i < (present?.Count ?? 0); i++)
            {
                events.OpenGamepad(present![i]);
            }
        }
        OpenAccelerometers();
        host.On(FrameStep.Devices, events.Pump);
    }

    private static void OpenAccelerometers()
    {
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_SENSOR);
        using SDLArray<SDL_SensorID>? sensors = SDL_GetSensors();
        for (int i = 0; i < (sensors?.Count ?? 0); i++)
        {
            if (SDL_GetSensorTypeForID(sensors![i]) == SDL_SensorType.SDL_SENSOR_ACCEL)
            {
                SDL_OpenSensor(sensors[i]);
            }
        }
    }

    /// <summary>F11, or enter while Alt is held: the game itself does not hear of them.</summary>
    private static bool IsForFullscreen(in SDL_KeyboardEvent key) =>
        !key.repeat && ((KeyCode)key.scancode == KeyCode.F11 || ((KeyCode)key.scancode == KeyCode.Return && (key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0));

    private void Pump()
    {
        Input.BeginFrame();
        SDL_Event next;
        while (SDL_PollEvent(&next))
        {
            Handle(next);
        }
        Input.EndFrame();
    }

    private void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EVENT_KEY_DOWN when IsForFullscreen(e.key):
                Screen.IsFullscreen = !Screen.IsFullscreen;
                break;
            case SDL_EVENT_KEY_DOWN or SDL_EVENT_KEY_UP:
                if (!e.key.repeat)
                {
                    Input.SetKey((KeyCode)e.key.scancode, e.key.down);
                }
                break;
            case SDL_EVENT_TEXT_INPUT:
                Input.Type(e.text.GetText() ?? "");
                break;
            case SDL_EVENT_MOUSE_MOTION:
                Input.MoveMouse(ToScreen(e.motion.x, e.motion.y));
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP:
                Input.MoveMouse(ToScreen(e.button.x, e.button.y));
                Input.SetMouseButton(s_mouseButtons.ElementAtOrDefault(e.button.button), e.button.down);
                break;
            case SDL_EVENT_MOUSE_WHEEL:
                Input.Scroll(new Vector2(e.wheel.x, e.wheel.y) * (e.wheel.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED ? -1 : 1));
                break;
            case SDL_EVENT_FINGER_DOWN or SDL_EVENT_FINGER_MOTION or SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED:
                HandleFinger(e.tfinger);
                break;
            case SDL_EVENT_SENSOR_UPDATE:
                Input.Accelerate(new Vector3(e.sensor.data[0], e.sensor.data[1], e.sensor.data[2]) / SDL_STANDARD_GRAVITY);
                break;
            case >= SDL_EVENT_GAMEPAD_AXIS_MOTION and <= SDL_EVENT_GAMEPAD_REMOVED:
                HandleGamepad(e);
                break;
            default:
                HandleWindow(e);
                break;
        }
    }

    private static void HandleFinger(in SDL_TouchFingerEvent finger)
    {
        var position = new Vector2(finger.x * Screen.Width, (1 - finger.y) * Screen.Height);
        long id = (long)finger.fingerID;
        switch (finger.type)
        {
            case SDL_EVENT_FINGER_DOWN:
                Input.BeginTouch(id, position, finger.pressure, TouchType.Direct);
                break;
            case SDL_EVENT_FINGER_MOTION:
                Input.MoveTouch(id, position, finger.pressure);
                break;
            default:
                Input.EndTouch(id, position, finger.type == SDL_EVENT_FINGER_CANCELED);
                break;
        }
    }

    private void HandleGamepad(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EVENT_GAMEPAD_ADDED:
                OpenGamepad(e.gdevice.which);
                break;
            case SDL_EVENT_GAMEPAD_REMOVED when m_gamepads.Remove(e.gdevice.which, out nint gone):
                Input.RemoveGamepad((uint)e.gdevice.which);
                SDL_CloseGamepad((SDL_Gamepad*)gone);
                break;
            case SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EVENT_GAMEPAD_BUTTON_UP:
                Input.SetGamepadButton((uint)e.gbutton.which, e.gbutton.button, e.gbutton.down);
                break;
            case SDL_EVENT_GAMEPAD_AXIS_MOTION:
                float value = Math.Max(-1, e.gaxis.value / 32767f);
                bool isVertical = e.gaxis.Axis is SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY or SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY;
                Input.SetGamepadAxis((uint)e.gaxis.which, e.gaxis.axis, isVertical ? -value : value);
                break;
        }
    }

    private void OpenGamepad(SDL_JoystickID device)
    {
        if (m_gamepads.ContainsKey(device))
        {
            return;
        }
        SDL_Gamepad* gamepad = SDL_OpenGamepad(device);
        if (gamepad == null)
        {
            Log.Warning($"A gamepad does not open: {SDL_GetError()}");
            return;
        }
        m_gamepads[device] = (nint)gamepad;
        Input.AddGamepad((uint)device, SDL_GetGamepadName(gamepad) ?? "Gamepad");
    }

    private void HandleWindow(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EVENT_LOW_MEMORY:
                Application.TellLowMemory();
                break;
            case SDL_EVENT_QUIT:
                m_host.Quit();
                break;
            case SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED or SDL_EVENT_WINDOW_SAFE_AREA_CHANGED:
                Screen.Refresh();
                break;
            case SDL_EVENT_WINDOW_EXPOSED:
                Canvas.Redraw();
                break;
            case SDL_EVENT_WINDOW_FOCUS_LOST:
                SetFocus(false);
                break;
            case SDL_EVENT_WINDOW_FOCUS_GAINED:
                SetFocus(true);
                break;
            case SDL_EVENT_WINDOW_MINIMIZED:
                SetMinimised(true);
                break;
            case SDL_EVENT_WINDOW_RESTORED:
                SetMinimised(false);
                break;
            case SDL_EVENT_AUDIO_DEVICE_ADDED when !e.adevice.recording:
                SoundOutput.OpenIfSilent();
                break;
        }
    }

    /// <summary>Whatever order the system tells it in: the keyboard goes before the game pauses, and comes back after it goes on.</summary>
    private void SetFocus(bool focused)
    {
        if (Application.IsFocused == focused)
        {
            return;
        }
        if (focused)
        {
            SetMinimised(false);
        }
        else
        {
            Input.ReleaseKeys();
        }
        Application.IsFocused = focused;
        m_host.Focus(focused);
    }

    private void SetMinimised(bool minimised)
    {
        if (m_minimised == minimised)
        {
            return;
        }
        if (minimised)
        {
            SetFocus(false);
        }
        m_minimised = minimised;
        m_host.Pause(minimised);
    }

    /// <summary>Windows count from the upper left corner in units of their own; the game counts pixels from the lower left one.</summary>
    private static Vector2 ToScreen(float x, float y) => new(x * Screen.Density, Screen.Height - (y * Screen.Density));
}
