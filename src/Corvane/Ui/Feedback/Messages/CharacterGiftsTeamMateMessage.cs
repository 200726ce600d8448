using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>A driver hands something to a team-mate.</summary>
public sealed class CharacterGiftsTeamMateMessage(Characters character, Characters teamMate, Team team, string message) : FeedbackMessage(FeedbackMessageTypes.CharacterGiftsTeamMate)
{
    public Characters Character { get; } = character;

    public Characters TeamMate { get; } = teamMate;

    public Team TeamID { get; } = team;

    public string Message { get; } = message;
}
