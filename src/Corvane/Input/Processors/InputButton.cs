using Corvane.Input.Bindings;
using Corvane.Input.Glyphs;
using Corvane.Input.Mapping;
using Corvane.Input.Modifiers;
using Corvane.Input.Sources;
using Tarvo.Enums;

namespace Corvane.Input.Processors;

/// <summary>Turns keys and buttons into game inputs, as the binding sets say.</summary>
public sealed class InputButton : IInputButton
{
    private SourceController? m_inputKeySource;
    private List<GameInputBinding> m_gameInputBindings = [];

    public event ButtonHandler? ButtonHandlers;

    public event ButtonHandler? ButtonDownHandlers;

    public event ButtonHandler? ButtonUpHandlers;

    public void Initialise(GeneratedGlyphMap glyphs, KeyCodeGlyphMap? keyGlyphs, SourceController source, List<GameInputBinding> bindings)
    {
        (m_inputKeySource, m_gameInputBindings) = (source, bindings);
        foreach (GameInputBinding set in bindings)
        {
            foreach (BindingData data in set.BindingData)
            {
                foreach (ButtonBinding binding in data.ButtonBindings)
                {
                    glyphs.Add(data.GameInput, set.BindingInputType, keyGlyphs.OrNull()?.GetGlyph(binding.Key, set.BindingInputType));
                }
            }
        }
    }

    public void Shutdown() => (m_inputKeySource, m_gameInputBindings) = (null, []);

    public void Update()
    {
        foreach (GameInputBinding set in m_gameInputBindings)
        {
            foreach (BindingData data in set.BindingData)
            {
                foreach (ButtonBinding binding in data.ButtonBindings)
                {
                    KeyCode key = InputUtilities.GetJoystickMappedKeyCode(binding.Key, set.JoystickIndex);
                    InputType inputType = InputTypeResolver.ResolveButtonInput(set.JoystickIndex, set.InputTypeOverride, InputUtilities.IsMouseKeyCode(binding.Key));
                    ProcessKey(data.GameInput, key, inputType, set.JoystickIndex, binding.Modifiers);
                }
            }
        }
    }

    private void ProcessKey(GameInput gameInput, KeyCode key, InputType inputType, int joystickIndex, List<InputModifier> modifiers)
    {
        if (m_inputKeySource!.GetKeyDown(key))
        {
            Press(ButtonDownHandlers);
        }
        if (m_inputKeySource.GetKey(key))
        {
            Press(ButtonHandlers);
        }
        if (m_inputKeySource.GetKeyUp(key) && ButtonUpHandlers is not null)
        {
            ButtonUpHandlers(joystickIndex, gameInput, InputModifier.Apply(modifiers, 0, Time.Delta, gameInput), inputType);
        }

        void Press(ButtonHandler? handlers)
        {
            if (handlers is not null && InputModifier.Apply(modifiers, 1, Time.Delta, gameInput) is var value && !MathUtilities.WithinTolerance(value, 0))
            {
                handlers(joystickIndex, gameInput, value, inputType);
            }
        }
    }
}
