using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>What a toast is to tell.</summary>
public abstract class FeedbackMessage(FeedbackMessageTypes messageType)
{
    public FeedbackMessageTypes MessageType { get; } = messageType;

    /// <summary>Whether all other toasts make room for this one.</summary>
    public bool PushMessageToFront { get; init; }
}
