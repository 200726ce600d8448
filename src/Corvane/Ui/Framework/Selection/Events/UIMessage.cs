namespace Corvane.Ui.Framework;

/// <summary>Tells the whole game what has happened to a control; which one it means, the <see cref="UIEvent"/> says that goes with it.</summary>
public readonly record struct UIMessage(UIEventType Type)
{
    public static MessageExchangeBoundCallbackArg<UIMessage> Exchange => ProcessManager.GetSystemOrCreate<MessageExchangeBoundCallbackArg<UIMessage>>();

    public void Publish(UIEvent name) => Exchange.PublishMessage(this, name);
}
