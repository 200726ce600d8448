namespace Engine;

/// <summary>
/// Keys and buttons by number. Keyboard keys are places on the keyboard, so that the keys for steering lie together whatever the
/// language; mouse buttons, the buttons of any gamepad and those of each single one follow.
/// </summary>
public enum KeyCode
{
    None = 0,
    A = 4, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, Digit0,
    Return, Escape, Backspace, Tab, Space, Minus, Equals, LeftBracket, RightBracket, Backslash,
    Semicolon = 51, Quote, Backquote, Comma, Period, Slash, CapsLock,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    PrintScreen, ScrollLock, Pause, Insert, Home, PageUp, Delete, End, PageDown,
    RightArrow, LeftArrow, DownArrow, UpArrow,
    NumLock, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter,
    Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9, Keypad0, KeypadPeriod,
    Menu = 118,
    LeftControl = 224, LeftShift, LeftAlt, LeftSystem, RightControl, RightShift, RightAlt, RightSystem,

    MouseLeft = 323, MouseRight, MouseMiddle, MouseBack, MouseForward, Mouse5, Mouse6,

    /// <summary>The lower of the four face buttons, on any gamepad.</summary>
    GamepadSouth = 330, GamepadEast, GamepadWest, GamepadNorth, GamepadBack, GamepadGuide, GamepadStart,
    GamepadLeftStick, GamepadRightStick, GamepadLeftShoulder, GamepadRightShoulder,
    GamepadUp, GamepadDown, GamepadLeft, GamepadRight,

    /// <summary>The first button of the first gamepad; each has <see cref="Input.GamepadButtons"/> numbers.</summary>
    FirstGamepad = 350,
}
