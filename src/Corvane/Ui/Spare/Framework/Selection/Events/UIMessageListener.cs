/*
 * Listens on the shared exchange, while enabled, for one message of one type, and invokes
 * OnMessage whenever it is published.
 */
namespace Corvane.Ui.Framework;

/// <summary>Does something when a control, wherever it is, publishes a message.</summary>
public sealed class UIMessageListener : Component
{
    private readonly UIEventType m_type = UIEventType.OnClick;
    private readonly UIEvent m_message = null!;

    public EngineEvent OnMessage { get; } = new();

    protected override void OnEnable() => UIMessage.Exchange.SubscribeToMessage(new UIMessage(m_type), m_message, Hear);

    /// <summary>
    /// Names the same type, message and handler as OnEnable, so keep both in step.
    /// </summary>
    protected override void OnDisable() => UIMessage.Exchange.UnsubscribeFromMessage(new UIMessage(m_type), m_message, Hear);

    private void Hear(ref UIEvent message) => OnMessage.Invoke();
}
