using Corvane.Input;
using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>What comes at one of a control's moments.</summary>
public sealed class UIEventInfo
{
    private readonly UIEventType m_type;
    private readonly QXAudioTypes m_sfxId = QXAudioTypes.None;
    private readonly VibrationType m_haptic = VibrationType.None;
    private readonly EngineEvent m_onEvent = new();
    private readonly UIEvent? m_message = null;

    public UIEventInfo()
    {
    }

    public UIEventInfo(UIEventType type) => m_type = type;

    public UIEventType Type => m_type;

    public EngineEvent OnEvent => m_onEvent;

    internal void Tell()
    {
        VibrationManager.Vibrate(m_haptic);
        QXUIEffectManager.Instance?.PlayAudioClip(m_sfxId);
        m_onEvent.Invoke();
        if (m_message is { } message)
        {
            new UIMessage(m_type).Publish(message);
        }
    }
}
