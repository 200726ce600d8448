using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>The player has come nearer to a goal.</summary>
public sealed class ProgressFeedbackMessage(FeedbackMessageTypes messageType) : FeedbackMessage(messageType)
{
    public string Title { get; init; } = "";

    /// <summary>What it takes, where the title names what is won.</summary>
    public string Description { get; init; } = "";

    public Sprite? Icon { get; init; }

    /// <summary>The sign of a badge, whose tier is the icon.</summary>
    public Sprite? Emblem { get; init; }

    public float Before { get; init; }

    public float After { get; init; }

    public int Requirement { get; init; }

    /// <summary>The goal behind this one, if the player is on the way to it already.</summary>
    public ProgressFeedbackMessage? Next { get; init; }
}
