using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>A plain text.</summary>
public sealed class GeneralFeedbackMessage(string message) : FeedbackMessage(FeedbackMessageTypes.GeneralFeedbackMessage)
{
    public string Message { get; } = message;
}
