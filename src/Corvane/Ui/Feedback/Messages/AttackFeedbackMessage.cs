using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Somebody hit somebody.</summary>
public sealed class AttackFeedbackMessage(FeedbackMessageTypes messageType) : FeedbackMessage(messageType)
{
    public Characters AggressorCharacter { get; init; } = Characters.Zephro;

    public Team AggressorTeamID { get; init; }

    public Characters VictimCharacter { get; init; } = Characters.Zephro;

    public Team VictimTeamID { get; init; }

    public Glimlet PowerupUsed { get; init; }

    public bool DidBreakShield { get; init; }
}
