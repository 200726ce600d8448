using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>The player has come nearer to a goal.</summary>
public sealed class ProgressFeedbackMessage(FeedbackMessageTypes messageType) : FeedbackMessage(messageType)
{
    public string Title { get; init; } = "";

    public Sprite? Icon { get; init; }

    public float Before { get; init; }

    public float After { get; init; }

    public int Requirement { get; init; }
}
