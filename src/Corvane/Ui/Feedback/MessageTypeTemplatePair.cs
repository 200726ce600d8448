using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Which view shows some kinds of toasts.</summary>
public sealed class MessageTypeTemplatePair
{
    public FeedbackMessageTypes[] MessageTypes { get; set; } = [];

    public ViewFeedbackMessage Template { get; set; } = null!;
}
