using System.Globalization;

namespace Engine;

/// <summary>What the player does with keys, mouse, fingers and gamepads, built from events alone. It stays the same within a frame.</summary>
public static class Input
{
    /// <summary>How many gamepads have numbers of their own; further ones take part as "any gamepad".</summary>
    public const int MostGamepads = 8;

    /// <summary>Numbers that each gamepad has for its buttons.</summary>
    public const int GamepadButtons = 20;

    internal const int GamepadAxes = 28;

    private const int AnyGamepad = (int)KeyCode.GamepadSouth;
    private const int KeyCount = (int)KeyCode.FirstGamepad + (MostGamepads * GamepadButtons);
    private const long MouseFinger = -1;

    /// <summary>Sticks do not return to the very middle, least of all worn ones; this much counts as rest.</summary>
    private const float StickRest = 0.15f;

    private static readonly Dictionary<string, (int Gamepad, int Axis)> s_axes = NameAxes();
    private static readonly List<Gamepad> s_gamepads = [];
    private static readonly List<string> s_names = [];
    private static KeyStates s_keys = new(KeyCount);
    private static TouchStates s_touches = new();

    /// <summary>The pointer, in pixels from the lower left corner.</summary>
    public static Vector2 MousePosition { get; private set; }

    /// <summary>How far the wheel turned in this frame, in notches: y up, x to the right.</summary>
    public static Vector2 ScrollDelta { get; private set; }

    /// <summary>What was typed in this frame, while a text field asks for it.</summary>
    public static string TypedText { get; private set; } = "";

    /// <summary>The fingers on the screen in this frame. The held left mouse button is the first of them.</summary>
    public static IReadOnlyList<Touch> Touches => s_touches.All;

    /// <summary>Whether the newest touch came from a finger and not from the mouse.</summary>
    public static bool TouchedByFinger { get; private set; }

    /// <summary>The connected gamepads; the place in this list is the gamepad's number.</summary>
    public static IReadOnlyList<string> GamepadNames => s_names;

    /// <summary>Whether any key or button of any device went down in this frame.</summary>
    public static bool AnyKeyDown => s_keys.Pressed.Count > 0;

    /// <summary>How the device is held or shaken, in multiples of gravity; zero where nothing measures it.</summary>
    public static Vector3 Acceleration { get; private set; }

    /// <summary>The keys that went down in this frame, in their order. Keys that write in a text field are that field's alone, here as below.</summary>
    public static IEnumerable<KeyCode> KeysDown => s_keys.Pressed.Select(static key => (KeyCode)key).Where(GetKeyDown);

    /// <summary>Whether the key is held.</summary>
    public static bool GetKey(KeyCode key) => s_keys.IsHeld((int)key) && !s_keys.IsTyped((int)key);

    /// <summary>Whether the key went down in this frame.</summary>
    public static bool GetKeyDown(KeyCode key) => s_keys.WentDown((int)key) && !s_keys.IsTyped((int)key);

    /// <summary>Whether the key went up in this frame.</summary>
    public static bool GetKeyUp(KeyCode key) => s_keys.WentUp((int)key) && !s_keys.IsTyped((int)key);

    /// <summary>
    /// Reads "Axis 1" to "Axis 28" of any gamepad, the furthest out counting, or "Joystick 2 Axis 1" of the second one.
    /// Axes 1 and 2 are the left stick, 3 and 4 the right one, 5 and 6 the triggers.
    /// </summary>
    public static float GetAxis(string name)
    {
        if (!s_axes.TryGetValue(name, out (int Gamepad, int Axis) place))
        {
            return 0;
        }
        if (place.Gamepad >= 0)
        {
            return place.Gamepad < s_gamepads.Count ? s_gamepads[place.Gamepad].Axes[place.Axis] : 0;
        }
        float furthest = 0;
        foreach (Gamepad gamepad in s_gamepads)
        {
            float value = gamepad.Axes[place.Axis];
            furthest = Math.Abs(value) > Math.Abs(furthest) ? value : furthest;
        }
        return furthest;
    }

    /// <summary>Whether a key is held, for the text field in which the player writes.</summary>
    internal static bool IsKeyTyped(KeyCode key) => s_keys.IsHeld((int)key);

    internal static bool WasKeyTyped(KeyCode key) => s_keys.WentDown((int)key) && s_keys.IsTyped((int)key);

    /// <summary>Whether a gamepad has motors that shake it.</summary>
    public static bool CanRumble(int gamepad) => gamepad >= 0 && gamepad < s_gamepads.Count && s_gamepads[gamepad].CanRumble;

    /// <summary>Shakes a gamepad for a while, in place of what shook it before. Its heavy and its light motor go from 0 to 1.</summary>
    public static void Rumble(int gamepad, float heavy, float light, float seconds)
    {
        if (CanRumble(gamepad))
        {
            s_gamepads[gamepad].Rumble(heavy, light, seconds);
        }
    }

    /// <summary>Puts the pointer somewhere in the window, where the system lets games do so.</summary>
    public static void PlaceMouse(Vector2 place)
    {
        Screen.PlacePointer(place);
        MoveMouse(place);
    }

    internal static void Reset()
    {
        (s_keys, s_touches) = (new KeyStates(KeyCount), new TouchStates());
        s_gamepads.Clear();
        s_names.Clear();
        (MousePosition, ScrollDelta, TypedText, TouchedByFinger, Acceleration) = (default, default, "", false, default);
    }

    internal static void BeginFrame()
    {
        s_keys.BeginFrame();
        (ScrollDelta, TypedText) = (default, "");
    }

    /// <summary>Ends the frame's events; from here on the state stands still.</summary>
    internal static void EndFrame() => s_touches.EndFrame();

    internal static void SetKey(KeyCode key, bool down) => s_keys.Set((int)key, down);

    internal static void Type(string text) => TypedText += text;

    internal static void Scroll(Vector2 notches) => ScrollDelta += notches;

    internal static void Accelerate(Vector3 acceleration) => Acceleration = acceleration;

    internal static void MoveMouse(Vector2 position)
    {
        MousePosition = position;
        s_touches.Move(MouseFinger, position, 1);
    }

    internal static void SetMouseButton(KeyCode button, bool down)
    {
        s_keys.Set((int)button, down);
        if (button != KeyCode.MouseLeft)
        {
            return;
        }
        if (down)
        {
            TouchedByFinger = false;
            s_touches.Begin(MouseFinger, MousePosition, 1, TouchType.Direct, first: true);
        }
        else
        {
            s_touches.End(MouseFinger, MousePosition, canceled: false);
        }
    }

    internal static void BeginTouch(long finger, Vector2 position, float pressure, TouchType type)
    {
        TouchedByFinger = true;
        s_touches.Begin(finger, position, pressure, type);
    }

    internal static void MoveTouch(long finger, Vector2 position, float pressure) => s_touches.Move(finger, position, pressure);

    internal static void EndTouch(long finger, Vector2 position, bool canceled) => s_touches.End(finger, position, canceled);

    /// <summary>Lets go of everything held with hands, as when the window loses the keyboard.</summary>
    internal static void ReleaseKeys()
    {
        s_keys.Release(0, AnyGamepad);
        s_touches.CancelAll();
    }

    internal static void AddGamepad(uint device, string name)
    {
        if (s_gamepads.Exists(gamepad => gamepad.Device == device))
        {
            return;
        }
        s_gamepads.Add(new Gamepad(device, name));
        s_names.Add(name);
    }

    /// <summary>Takes a gamepad away. What it held goes up; those after it move one number down.</summary>
    internal static void RemoveGamepad(uint device)
    {
        int place = s_gamepads.FindIndex(gamepad => gamepad.Device == device);
        if (place < 0)
        {
            return;
        }
        s_gamepads.RemoveAt(place);
        s_names.RemoveAt(place);
        s_keys.Release(AnyGamepad, GamepadButtons);
        if (place < MostGamepads)
        {
            s_keys.Release((int)KeyCode.FirstGamepad + (place * GamepadButtons), (MostGamepads - place) * GamepadButtons);
        }
    }

    internal static void SetGamepadButton(uint device, int button, bool down)
    {
        int place = s_gamepads.FindIndex(gamepad => gamepad.Device == device);
        if (place < 0 || button >= GamepadButtons)
        {
            return;
        }
        s_keys.Set(AnyGamepad + button, down);
        if (place < MostGamepads)
        {
            s_keys.Set((int)KeyCode.FirstGamepad + (place * GamepadButtons) + button, down);
        }
    }

    internal static void SetGamepadAxis(uint device, int axis, float value)
    {
        if (axis < GamepadAxes && s_gamepads.Find(gamepad => gamepad.Device == device) is { } found)
        {
            found.Axes[axis] = MathF.CopySign(Math.Max(0, Math.Abs(value) - StickRest) / (1 - StickRest), value);
        }
    }

    private static Dictionary<string, (int Gamepad, int Axis)> NameAxes()
    {
        var axes = new Dictionary<string, (int Gamepad, int Axis)>();
        for (int axis = 0; axis < GamepadAxes; axis++)
        {
            string name = string.Create(CultureInfo.InvariantCulture, $"Axis {axis + 1}");
            axes[name] = (-1, axis);
            for (int gamepad = 0; gamepad < MostGamepads; gamepad++)
            {
                axes[string.Create(CultureInfo.InvariantCulture, $"Joystick {gamepad + 1} {name}")] = (gamepad, axis);
            }
        }
        return axes;
    }
}
