namespace Corvane.Ui.Feedback;

/// <summary>Shows a text beside its sign.</summary>
public sealed class ViewGeneralFeedbackMessage : ViewFeedbackMessage
{
    public Bindable<string> Message { get; } = new("");

    public Bindable<Sprite?> Icon { get; } = new();

    public override void SetUp(FeedbackMessage message, Vector3 from, Vector3 to)
    {
        base.SetUp(message, from, to);
        var general = (GeneralFeedbackMessage)message;
        (Message.Value, Icon.Value) = (general.Message, Engine.Resources.Load<Sprite>(general.Icon));
    }
}
