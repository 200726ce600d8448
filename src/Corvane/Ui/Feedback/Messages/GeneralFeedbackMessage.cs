using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>A plain text beside a sign.</summary>
public sealed class GeneralFeedbackMessage(string message, FeedbackMessageTypes messageType = FeedbackMessageTypes.GeneralFeedbackMessage) : FeedbackMessage(messageType)
{
    public string Message { get; } = message;

    /// <summary>The name of the sign's sprite.</summary>
    public string Icon { get; init; } = "icon_info";
}
