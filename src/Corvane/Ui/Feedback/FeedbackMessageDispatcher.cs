using Corvane.Backend.Requests;
using Corvane.Localisation;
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

    /// <summary>Something that a driver says.</summary>
    public static void GenerateCharacterFeedbackMessage(Characters character, Team team, string message) =>
        QXEventDispatch.GenerateEvent(EventName, new CharacterFeedbackMessage(character, team, message));

    /// <summary>Something that a driver says as it gives something to a team-mate.</summary>
    public static void GenerateCharacterFeedbackMessage(Characters character, Characters recipient, Team team, string message) =>
        QXEventDispatch.GenerateEvent(EventName, new CharacterGiftsTeamMateMessage(character, recipient, team, message));

    /// <summary>A goal that the player has come nearer to.</summary>
    public static void GenerateProgressFeedbackMessage(ProgressFeedbackMessage message) => QXEventDispatch.GenerateEvent(EventName, message);

    public static void GenerateQuestRefreshedFeedbackMessage() => QXEventDispatch.GenerateEvent(
        EventName, new GeneralFeedbackMessage(StringTable.GetString("FEEDBACK_NEW_QUESTS"), FeedbackMessageTypes.QuestRefreshed) { Icon = "icon_quests" });

    public static void GenerateFreeGiftRefreshedFeedbackMessage() => QXEventDispatch.GenerateEvent(
        EventName, new GeneralFeedbackMessage(StringTable.GetString("FEEDBACK_GIFT"), FeedbackMessageTypes.DailyFreeGiftRefreshed) { Icon = "icon_gift" });

    /// <summary>A driver has risen while no page showed it.</summary>
    public static void GenerateRankFeedbackMessage(string driver, int rank, string reward) => QXEventDispatch.GenerateEvent(
        EventName, new GeneralFeedbackMessage(StringTable.GetString("FEEDBACK_RANK", driver, rank, reward)) { Icon = "icon_star" });

    /// <summary>The server has not done what the player wanted, or is not there.</summary>
    public static void GenerateFailureFeedbackMessage() =>
        GenerateGeneralFeedbackMessage(StringTable.GetString(RESTClient.IsOffline ? "FEEDBACK_NEEDS_SERVER" : "TITLE_ERROR_GENERIC"), pushMessageToFront: false);

    public static void GenerateGeneralFeedbackMessage(string message, bool pushMessageToFront) =>
        QXEventDispatch.GenerateEvent(EventName, new GeneralFeedbackMessage(message) { PushMessageToFront = pushMessageToFront });
}
