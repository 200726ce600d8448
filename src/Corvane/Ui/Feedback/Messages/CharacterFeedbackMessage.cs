using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Something that a driver says.</summary>
public sealed class CharacterFeedbackMessage(Characters character, Team team, string message) : FeedbackMessage(FeedbackMessageTypes.CharacterFeedbackMessage)
{
    public Characters Character { get; } = character;

    public Team TeamID { get; } = team;

    public string Message { get; } = message;
}
