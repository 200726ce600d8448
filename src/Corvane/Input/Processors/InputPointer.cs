/*
 * Compares the pointer with its place in the previous Update, reads the wheel once and offers both
 * to the bindings of all sets. A movement goes out as the new position, untouched by modifiers;
 * the wheel goes out as the value that they make of it. Initialise must come before Update, which
 * needs a source.
 */
using Corvane.Input.Bindings;
using Corvane.Input.Modifiers;
using Corvane.Input.Sources;
using Tarvo.Enums;

namespace Corvane.Input.Processors;

/// <summary>Turns the movement of the pointer and its wheel into game inputs.</summary>
public sealed class InputPointer
{
    private IInputPointerSource? m_inputPointerSource;
    private List<GameInputBinding> m_gameInputBindings = [];
    private Vector3 m_previousPointerPosition;

    public event Action<GameInput, Vector3>? PointerHandlers;

    public event Action<GameInput, float>? ScrollWheelHandlers;

    public void Initialise(IInputPointerSource source, List<GameInputBinding> bindings)
    {
        (m_inputPointerSource, m_gameInputBindings) = (source, bindings);
        // Starting from the present place keeps the first Update from reporting a move that never
        // happened.
        m_previousPointerPosition = source.GetPosition();
    }

    public void Shutdown() => (m_inputPointerSource, m_gameInputBindings) = (null, []);

    public void Update()
    {
        float scroll = m_inputPointerSource!.GetScrollWheelDelta();
        Vector3 position = m_inputPointerSource.GetPosition();
        // The limit is squared: 1e-10 stands for a way of 0.00001.
        bool moved = Vector3.DistanceSquared(position, m_previousPointerPosition) >= 1e-10f;
        foreach (GameInputBinding set in m_gameInputBindings)
        {
            foreach (BindingData data in set.BindingData)
            {
                if (moved && data.FixedBindings.Has(FixedBindingFlags.BindToPointer))
                {
                    PointerHandlers?.Invoke(data.GameInput, position);
                }
                // The modifiers also run with a scroll of zero, so one that keeps state sees the
                // wheel stop.
                float value = InputModifier.Apply(data.FixedBindings.Modifiers, scroll, Time.Delta, data.GameInput);
                if (data.FixedBindings.Has(FixedBindingFlags.BindToScrollWheel) && !MathUtilities.WithinTolerance(value, 0))
                {
                    ScrollWheelHandlers?.Invoke(data.GameInput, value);
                }
            }
        }
        m_previousPointerPosition = position;
    }
}
