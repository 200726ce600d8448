using Corvane.Input.Mapping;
using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>A further key or button that does something while a control is selected, and what the player is told about it.</summary>
public sealed class SelectedButtonInput
{
    private readonly GameInput m_inputToListenFor;
    private readonly bool m_triggerButton;
    private readonly QXButton? m_buttonToTrigger;
    private readonly bool m_triggerEvent;
    private readonly EngineEvent m_eventToTrigger = new();
    private readonly string m_stringID = "";
    private ISelectedButtonInputTextProvider? m_provider;

    public GameInput InputToListenFor => m_inputToListenFor;

    /// <summary>What it does, in the player's language; nothing while the button that it presses is not there.</summary>
    public string Prompt
    {
        get
        {
            if (m_triggerButton && m_buttonToTrigger.OrNull() is not { SceneObject.ActiveInHierarchy: true })
            {
                return "";
            }
            return m_provider?.Text is { Length: > 0 } text ? text : m_stringID.Length > 0 ? StringTable.GetString(m_stringID) : "";
        }
    }

    /// <summary>Lets something else tell what the input does; the first one to offer itself stays.</summary>
    public void SetProvider(ISelectedButtonInputTextProvider provider) => m_provider ??= provider;

    internal void Listen() => ControlMapping.Subscribe(m_inputToListenFor, Trigger, InputTrigger.Down);

    internal void StopListening() => ControlMapping.Unsubscribe(m_inputToListenFor, Trigger);

    private void Trigger(float value)
    {
        if (m_triggerButton)
        {
            m_buttonToTrigger.OrNull()?.Press();
        }
        if (m_triggerEvent)
        {
            m_eventToTrigger.Invoke();
        }
    }
}
