using Corvane.Input;
using Corvane.Input.Bindings;
using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Finds the sign of the key or button that does something on the player's device.</summary>
internal static class InputGlyph
{
    /// <summary>The picture of all keys that have no sign of their own; their name stands on it.</summary>
    private const string BlankKey = "input_key";

    /// <summary>The sign, and what is to stand on it; no sign for fingers, or when nothing on this device does it.</summary>
    public static (Sprite? Sign, string KeyName) For(GameInput gameInput, InputType type, bool inRace = false)
    {
        InputType device = type is InputType.Unsupported ? InputType.Keyboard : type;
        if (device is InputType.Touch || QXInputModule.Current.OrNull() is not { } input)
        {
            return (null, "");
        }
        InputMonitor monitor = input.GetInputMonitor<InputMonitor>()!;
        KeyCode key = inRace ? RaceKeys.For(gameInput, device).FirstOrDefault() : monitor.CurrentBindings.FirstKeyFor(gameInput, device);
        Sprite? sign = inRace || device is InputType.Mouse ? monitor.SignOf(key, device)
            : input.GlyphLookupSystem.TryGetGlyphForGameInput(gameInput, device, out Sprite? found) ? found : null;
        return (sign, sign.OrNull()?.Name == BlankKey ? KeyLabels.Of(key) : "");
    }
}
