using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>What stands on the keys of the player's own keyboard.</summary>
public static class KeyLabels
{
    private static readonly Dictionary<KeyCode, string> s_short = new()
    {
        [KeyCode.Escape] = "Esc",
        [KeyCode.Backspace] = "Back",
        [KeyCode.CapsLock] = "Caps",
        [KeyCode.Insert] = "Ins",
        [KeyCode.Delete] = "Del",
        [KeyCode.PageUp] = "PgUp",
        [KeyCode.PageDown] = "PgDn",
        [KeyCode.PrintScreen] = "Prt",
        [KeyCode.ScrollLock] = "Scrl",
        [KeyCode.NumLock] = "Num",
        [KeyCode.LeftControl] = "Ctrl",
        [KeyCode.RightControl] = "Ctrl",
        [KeyCode.LeftShift] = "Shift",
        [KeyCode.RightShift] = "Shift",
        [KeyCode.LeftAlt] = "Alt",
        [KeyCode.RightAlt] = "Alt",
        [KeyCode.LeftSystem] = "Sys",
        [KeyCode.RightSystem] = "Sys",
    };

    /// <summary>A word short enough for the picture of a key. Mouse and gamepad buttons are told by their numbers.</summary>
    public static string Of(KeyCode key) => s_short.TryGetValue(key, out string? label) ? label : key switch
    {
        >= KeyCode.GamepadSouth => Number(key - KeyCode.GamepadSouth),
        >= KeyCode.MouseLeft => Number(key - KeyCode.MouseLeft),
        _ => (SDL_GetKeyName(SDL_GetKeyFromScancode((SDL_Scancode)key, SDL_Keymod.SDL_KMOD_NONE, false)) ?? "").Replace("Keypad ", "", StringComparison.Ordinal),
    };

    private static string Number(int button) => (button + 1).ToString(CultureInfo.InvariantCulture);
}
