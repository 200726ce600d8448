using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>What a toast is to tell.</summary>
public abstract class FeedbackMessage(FeedbackMessageTypes messageType)
{
    public FeedbackMessageTypes MessageType { get; } = messageType;

    /// <summary>Whether all other toasts make room for this one.</summary>
    public bool PushMessageToFront { get; init; }
}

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

/// <summary>A plain text.</summary>
public sealed class GeneralFeedbackMessage(string message) : FeedbackMessage(FeedbackMessageTypes.GeneralFeedbackMessage)
{
    public string Message { get; } = message;
}

/// <summary>Hands toasts to whatever shows them.</summary>
public static class FeedbackMessageDispatcher
{
    private const string EventName = "OnQueueFeedbackMessage";

    public static void GenerateAttackFeedbackMessage(
        FeedbackMessageTypes messageType, Characters aggressorChar, Team aggressorTeam, Characters victimChar, Team victimTeam, Glimlet powerupUsed, bool didBreakShield) =>
        QXEventDispatch.GenerateEvent(EventName, new AttackFeedbackMessage(messageType)
        {
            AggressorCharacter = aggressorChar,
            AggressorTeamID = aggressorTeam,
            VictimCharacter = victimChar,
            VictimTeamID = victimTeam,
            PowerupUsed = powerupUsed,
            DidBreakShield = didBreakShield,
        });

    public static void GenerateGeneralFeedbackMessage(string message, bool pushMessageToFront) =>
        QXEventDispatch.GenerateEvent(EventName, new GeneralFeedbackMessage(message) { PushMessageToFront = pushMessageToFront });
}
