using Corvane.Input.Bindings;
using Corvane.Input.Glyphs;
using Corvane.Input.Mapping;
using Corvane.Input.Modifiers;
using Corvane.Input.Sources;
using Tarvo.Enums;

namespace Corvane.Input.Processors;

/// <summary>Turns sticks and triggers into game inputs, as the binding sets say.</summary>
public sealed class InputAxis : BoundInput<AxisBinding>, IInputAxis
{
    private readonly Dictionary<TrackingKey, (float Raw, float Modified)> m_lastValues = [];

    /// <summary>The axes that are out of their rest. They stay known, so that a stick held through a change of bindings is still let go.</summary>
    private readonly HashSet<TrackingKey> m_tracked = [];

    public event ButtonHandler? AxisStartHandlers;

    public event ButtonHandler? AxisHandlers;

    public event ButtonHandler? AxisEndHandlers;

    public void Initialise(GeneratedGlyphMap glyphs, StringGlyphMap? axisGlyphs, SourceController source, List<GameInputBinding> bindings) =>
        Bind(glyphs, source, bindings, (binding, device) => axisGlyphs.OrNull()?.GetGlyph(binding.Axis, device));

    protected override List<AxisBinding> BindingsOf(BindingData data) => data.AxisBindings;

    protected override void Read(GameInputBinding set, GameInput gameInput, AxisBinding binding)
    {
        InputType inputType = InputTypeResolver.ResolveButtonInput(set.JoystickIndex, set.InputTypeOverride, isMouse: false);
        string axis = InputUtilities.GetJoystickMappedAxis(binding.Axis, set.JoystickIndex);
        ProcessAxis(new TrackingKey(axis, gameInput, set.JoystickIndex, inputType), binding.Modifiers);
    }

    private void ProcessAxis(TrackingKey axis, List<InputModifier> modifiers)
    {
        float raw = Source.GetAxis(axis.Name);
        (float lastRaw, float lastModified) = m_lastValues.GetValueOrDefault(axis);

        // the modifiers see the stick come back to rest, also when they have swallowed its last values
        if (IsAtRest(raw) && IsAtRest(lastRaw) && IsAtRest(lastModified))
        {
            return;
        }
        (float value, bool isRepeated, bool wasOut) = (raw, false, m_tracked.Contains(axis));
        foreach (InputModifier modifier in modifiers)
        {
            isRepeated |= modifier is ModifierRepeat && !IsAtRest(value);
            value = modifier.Modify(value, Time.UnscaledDelta, axis.GameInput);
            if (IsAtRest(value) && !wasOut)
            {
                break;                                                      // a worn stick would end what a key repeats by the rest of the chain
            }
        }
        m_lastValues[axis] = (raw, value);
        if (!IsAtRest(value))
        {
            m_tracked.Add(axis);
            ((wasOut ? AxisHandlers : null) ?? AxisStartHandlers)?.Invoke(axis.JoystickIndex, axis.GameInput, value, axis.InputType);
        }
        else if (!isRepeated && m_tracked.Remove(axis))                     // between two repeats the stick is still out
        {
            modifiers.ForEach(modifier => modifier.Reset());
            AxisEndHandlers?.Invoke(axis.JoystickIndex, axis.GameInput, value, axis.InputType);
        }
    }

    private static bool IsAtRest(float value) => MathUtilities.WithinTolerance(value, 0);

    /// <summary>An axis as one binding reads it.</summary>
    private readonly record struct TrackingKey(string Name, GameInput GameInput, int JoystickIndex, InputType InputType);
}
