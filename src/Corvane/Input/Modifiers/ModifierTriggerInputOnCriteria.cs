/*
 * Compares each value with a criterion and raises button events for a configured game input,
 * handing the value back unchanged. Modify registers the object as a button provider when a
 * mapping is set, then tests the value. A value that meets the criterion raises the held event or
 * the down event, depending on m_heldButton. One that fails goes through Reset, which raises the
 * up event only if a down event came before.
 */
using Corvane.Input.Mapping;
using Corvane.Input.Processors;
using Tarvo.Enums;

namespace Corvane.Input.Modifiers;

/// <summary>Presses a game input of its own as long as a value meets a criterion; the value itself passes unchanged.</summary>
public sealed class ModifierTriggerInputOnCriteria : InputModifier, IInputButton
{
    private ControlMapping? m_controlMapping;
    private GameInput m_gameInputToTrigger;
    private CriteriaRule m_criteriaRule;
    private float m_criteriaValue;
    private bool m_heldButton;
    private int m_joystickIndex;
    private float m_valueToTriggerWith;
    private InputType m_inputType = InputType.DefaultController;
    private bool m_inputIsDown;

    public event ButtonHandler? ButtonHandlers;

    public event ButtonHandler? ButtonDownHandlers;

    public event ButtonHandler? ButtonUpHandlers;

    public enum CriteriaRule { GreaterThan, LessThan, GreaterThanOrEqual, LessThanOrEqual, EqualTo, NotEqualTo }

    public override float Modify(float value, float deltaTime)
    {
        if (m_controlMapping is { } hub)
        {
            hub.RegisterButtonProvider(this);
        }
        if (!Meets(value))
        {
            Reset();
        }
        else if (m_heldButton)
        {
            Raise(ButtonHandlers);
        }
        else
        {
            m_inputIsDown = true;
            Raise(ButtonDownHandlers);
        }
        return value;
    }

    /// <summary>Lets go of the game input if it was pressed.</summary>
    public override void Reset()
    {
        if (m_inputIsDown)
        {
            // Cleared before the event goes out, so a handler that calls Reset again raises no
            // second release.
            m_inputIsDown = false;
            Raise(ButtonUpHandlers);
        }
    }

    private void Raise(ButtonHandler? handlers) => handlers?.Invoke(m_joystickIndex, m_gameInputToTrigger, m_valueToTriggerWith, m_inputType);

    /// <summary>
    /// With a criterion of 0.5, GreaterThan rejects 0.5 and GreaterThanOrEqual takes it. Equality
    /// allows for rounding.
    /// </summary>
    private bool Meets(float value) => m_criteriaRule switch
    {
        CriteriaRule.GreaterThan => value > m_criteriaValue,
        CriteriaRule.LessThan => value < m_criteriaValue,
        CriteriaRule.GreaterThanOrEqual => value >= m_criteriaValue,
        CriteriaRule.LessThanOrEqual => value <= m_criteriaValue,
        CriteriaRule.EqualTo => Maths.Approximately(value, m_criteriaValue),
        _ => !Maths.Approximately(value, m_criteriaValue),
    };
}
