/*
 * Polls the bound keys through Source and raises events for going down, being held and coming up.
 * Read gets one binding at a time from the base class, aims its key at the gamepad of the set and
 * hands it to ProcessKey. The modifiers shape the value that goes out: a press enters them as 1, a
 * release as 0.
 */
using Corvane.Input.Bindings;
using Corvane.Input.Glyphs;
using Corvane.Input.Mapping;
using Corvane.Input.Modifiers;
using Corvane.Input.Sources;
using Tarvo.Enums;

namespace Corvane.Input.Processors;

/// <summary>Turns keys and buttons into game inputs, as the binding sets say.</summary>
public sealed class InputButton : BoundInput<ButtonBinding>, IInputButton
{
    public event ButtonHandler? ButtonHandlers;

    public event ButtonHandler? ButtonDownHandlers;

    public event ButtonHandler? ButtonUpHandlers;

    public void Initialise(GeneratedGlyphMap glyphs, KeyCodeGlyphMap? keyGlyphs, SourceController source, List<GameInputBinding> bindings) =>
        Bind(glyphs, source, bindings, (binding, device) => keyGlyphs.OrNull()?.GetGlyph(binding.Key, device));

    protected override List<ButtonBinding> BindingsOf(BindingData data) => data.ButtonBindings;

    protected override void Read(GameInputBinding set, GameInput gameInput, ButtonBinding binding)
    {
        KeyCode key = InputUtilities.GetJoystickMappedKeyCode(binding.Key, set.JoystickIndex);
        InputType inputType = InputTypeResolver.ResolveButtonInput(set.JoystickIndex, set.InputTypeOverride, InputUtilities.IsMouseKeyCode(binding.Key));
        ProcessKey(gameInput, key, inputType, set.JoystickIndex, binding.Modifiers);
    }

    private void ProcessKey(GameInput gameInput, KeyCode key, InputType inputType, int joystickIndex, List<InputModifier> modifiers)
    {
        if (Source.GetKeyDown(key))
        {
            Press(ButtonDownHandlers);
        }
        if (Source.GetKey(key))
        {
            Press(ButtonHandlers);
        }
        // A release goes out even when its value is zero, unlike a press, so a listener can always
        // end what it began.
        if (Source.GetKeyUp(key) && ButtonUpHandlers is not null)
        {
            ButtonUpHandlers(joystickIndex, gameInput, InputModifier.Apply(modifiers, 0, Time.Delta, gameInput), inputType);
        }

        void Press(ButtonHandler? handlers)
        {
            // Without handlers the modifiers are not run at all. A result near zero swallows the
            // press for this frame.
            if (handlers is not null && InputModifier.Apply(modifiers, 1, Time.Delta, gameInput) is var value && !MathUtilities.WithinTolerance(value, 0))
            {
                handlers(joystickIndex, gameInput, value, inputType);
            }
        }
    }
}
