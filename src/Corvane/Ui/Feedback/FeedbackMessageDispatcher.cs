using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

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
