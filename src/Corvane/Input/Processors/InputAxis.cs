using Corvane.Input.Bindings;
using Corvane.Input.Glyphs;
using Corvane.Input.Mapping;
using Corvane.Input.Modifiers;
using Corvane.Input.Sources;
using Tarvo.Enums;

namespace Corvane.Input.Processors;

/// <summary>Turns sticks and triggers into game inputs, as the binding sets say.</summary>
public sealed class InputAxis : IInputAxis
{
    private readonly Dictionary<TrackingKey, (float Raw, float Modified)> m_lastValues = [];
    private readonly HashSet<TrackingKey> m_tracked = [];
    private SourceController? m_inputAxisSource;
    private List<GameInputBinding> m_gameInputBindings = [];

    public event ButtonHandler? AxisStartHandlers;

    public event ButtonHandler? AxisHandlers;

    public event ButtonHandler? AxisEndHandlers;

    public void Initialise(GeneratedGlyphMap glyphs, StringGlyphMap? axisGlyphs, SourceController source, List<GameInputBinding> bindings)
    {
        (m_inputAxisSource, m_gameInputBindings) = (source, bindings);
        foreach (GameInputBinding set in bindings)
        {
            foreach (BindingData data in set.BindingData)
            {
                foreach (AxisBinding binding in data.AxisBindings)
                {
                    glyphs.Add(data.GameInput, set.BindingInputType, axisGlyphs.OrNull()?.GetGlyph(binding.Axis, set.BindingInputType));
                }
            }
        }
    }

    /// <summary>Which axes are out of their rest stays known, so that a stick held through a change of bindings is still let go.</summary>
    public void Shutdown() => (m_inputAxisSource, m_gameInputBindings) = (null, []);

    public void Update()
    {
        foreach (GameInputBinding set in m_gameInputBindings)
        {
            InputType inputType = InputTypeResolver.ResolveButtonInput(set.JoystickIndex, set.InputTypeOverride, isMouse: false);
            foreach (BindingData data in set.BindingData)
            {
                foreach (AxisBinding binding in data.AxisBindings)
                {
                    string axis = InputUtilities.GetJoystickMappedAxis(binding.Axis, set.JoystickIndex);
                    ProcessAxis(new TrackingKey(axis, data.GameInput, set.JoystickIndex, inputType), binding.Modifiers);
                }
            }
        }
    }

    private void ProcessAxis(TrackingKey axis, List<InputModifier> modifiers)
    {
        float raw = m_inputAxisSource!.GetAxis(axis.Name);
        (float lastRaw, float lastModified) = m_lastValues.GetValueOrDefault(axis);

        // the modifiers see the stick come back to rest, also when they have swallowed its last values
        if (IsAtRest(raw) && IsAtRest(lastRaw) && IsAtRest(lastModified))
        {
            return;
        }
        float value = InputModifier.Apply(modifiers, raw, Time.UnscaledDelta, axis.GameInput);
        m_lastValues[axis] = (raw, value);
        if (!IsAtRest(value))
        {
            bool begins = m_tracked.Add(axis);
            ((begins ? null : AxisHandlers) ?? AxisStartHandlers)?.Invoke(axis.JoystickIndex, axis.GameInput, value, axis.InputType);
        }
        else if (m_tracked.Remove(axis))
        {
            modifiers.ForEach(modifier => modifier.Reset());
            AxisEndHandlers?.Invoke(axis.JoystickIndex, axis.GameInput, value, axis.InputType);
        }
    }

    private static bool IsAtRest(float value) => MathUtilities.WithinTolerance(value, 0);

    /// <summary>An axis as one binding reads it.</summary>
    private readonly record struct TrackingKey(string Name, GameInput GameInput, int JoystickIndex, InputType InputType);
}
