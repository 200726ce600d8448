using ClientDataApi;
using Server.Accounts;
using Server.Game;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Tasks that races fulfil.</summary>
internal static class QuestRules
{
    private const long Minute = 60_000;

    /// <summary>Pays for a quest that is done. The place gets a new one after a while.</summary>
    public static void Collect(Call call, CollectQuestRequest request)
    {
        QuestState quest = Find(call, request.QuestSlot);
        Call.Require(quest.Status == QuestStatus.Complete, ErrorCodes.QuestCollectionWrongStatus);
        (quest.Status, quest.UnlockTime) = (QuestStatus.Unlocking, call.Now + (Pause(call) * Minute));
        call.Give(Define(call, quest.Quest).Reward);
    }

    /// <summary>Gives a place its next quest once its time has come.</summary>
    public static void Renew(Call call, NewQuestRequest request)
    {
        QuestState quest = Find(call, request.QuestSlot);
        Call.Require(quest.Status == QuestStatus.Unlocking && quest.UnlockTime <= call.Now + TimeRules.Tolerance, ErrorCodes.QuestCollectionWrongStatus);
        Assign(call, quest);
        if (call.State.ClientNotifications?.Any(one => one!.ClientNotificationCategory == ClientNotificationCategory.NewMissions && one.Payload == (int)quest.Type) != true)
        {
            call.Notify(ClientNotificationCategory.NewMissions, (int)quest.Type);
        }
    }

    /// <summary>Exchanges a quest for another one, once in a while.</summary>
    public static void Dismiss(Call call, DismissQuestRequest request)
    {
        QuestState quest = Find(call, request.QuestSlot);
        QuestData data = call.State.QuestData ??= new QuestData();
        Call.Require(quest.Status == QuestStatus.InProgress && data.DismissalExpireTime <= call.Now + TimeRules.Tolerance, ErrorCodes.QuestDismissalError);
        call.Pay(Define(call, quest.Quest).RefreshCost);
        data.DismissalExpireTime = call.Now + (call.Game.Settings.QuestDismissResetTimeInMinutes * Minute);
        Assign(call, quest);
    }

    /// <summary>Adds a race to all quests that are under way.</summary>
    /// <param name="call">Whose race it was.</param>
    /// <param name="statistic">How often something came about in it.</param>
    /// <param name="drivers">Who drove for the player.</param>
    public static void Count(Call call, Func<string, int> statistic, Characters[] drivers)
    {
        foreach (QuestState quest in (call.State.Quests ?? []).OfType<QuestState>().Where(quest => quest.Status == QuestStatus.InProgress))
        {
            QuestDefinition definition = Define(call, quest.Quest);
            int count = statistic(call.Game.Online.Quests[quest.Quest].Statistic);
            (ScoringTypes scoring, int limit) = definition.QuestScoring is [{ } rule, ..] ? (rule.ScoringType, rule.ScoringLimit?.FirstOrDefault() ?? 0) : (ScoringTypes.Collect, 0);
            quest.Progress = Math.Min(definition.Requirement, quest.Progress + scoring switch
            {
                ScoringTypes.BattleWithRacer => quest.Parameters is [var driver, ..] && Array.Exists(drivers, one => one == (Characters)driver || call.Game.BaseOf(one) == (Characters)driver) ? 1 : 0,
                ScoringTypes.CollectInBattle => count >= limit ? 1 : 0,
                ScoringTypes.CollectLessInBattle => count < limit ? 1 : 0,
                _ => count,
            });
            FinishIfDone(quest, definition);
        }
    }

    /// <summary>Whether the player's level shows quests already. They count from then on.</summary>
    public static bool AreSeen(Call call) =>
        Array.Find(call.Game.Definitions.FeatureRestrictions ?? [], one => one!.FeatureRestriction == FeatureRestriction.Quest)?.MinPlayerLevel is not { } level || call.State.Resource(Resources.Level).Amount >= level;

    /// <summary>Minutes until the next quest comes. Beginners wait for two races at most.</summary>
    private static int Pause(Call call) => call.State.Resource(Resources.Level).Amount < call.Game.Online.Beginners.UntilLevel ? call.Game.Online.Beginners.QuestPauseMinutes : call.Game.Settings.QuestUnlockDelayInMinutes;

    /// <summary>Gives a quest to each place that has never had one and that the player's level opens, or whose quest is no more, and ends those that a new version makes shorter.</summary>
    public static void CatchUp(Call call)
    {
        foreach (QuestState quest in (call.State.Quests ?? []).OfType<QuestState>().Where(quest => quest.Status == QuestStatus.Unlocking))
        {
            quest.UnlockTime = TimeRules.EndOf(call, quest.UnlockTime, call.Game.Settings.QuestUnlockDelayInMinutes * Minute);
        }
        call.State.QuestData?.DismissalExpireTime = TimeRules.EndOf(call, call.State.QuestData.DismissalExpireTime, call.Game.Settings.QuestDismissResetTimeInMinutes * Minute);
        int level = call.State.Resource(Resources.Level).Amount;
        foreach (QuestSlotDefinition slot in (call.Game.Definitions.QuestSlots ?? []).OfType<QuestSlotDefinition>().Where(slot => slot.LevelRequirement <= level))
        {
            QuestState quest = call.State.Quest(slot.QuestSlot);
            if (quest.Quest == 0 || (quest.Status != QuestStatus.Unlocking && !IsOnOffer(call, quest.Quest)))
            {
                Assign(call, quest);
            }
            else if (quest.Status == QuestStatus.InProgress)
            {
                FinishIfDone(quest, Define(call, quest.Quest));
            }
        }
    }

    public static QuestDefinition Define(Call call, Quests quest) => Call.Require(Array.Find(call.Game.Definitions.QuestDefinitions!, one => one!.Quest == quest), ErrorCodes.QuestEvaluatorMissing);

    private static void FinishIfDone(QuestState quest, QuestDefinition definition) => quest.Status = quest.Progress >= definition.Requirement ? QuestStatus.Complete : quest.Status;

    private static bool IsOnOffer(Call call, Quests quest) => call.Game.Online.Quests.ContainsKey(quest) && Array.Exists(call.Game.Definitions.QuestDefinitions!, one => one!.Quest == quest);

    private static QuestState Find(Call call, QuestSlot slot) => Call.Require(Array.Find(call.State.Quests ?? [], one => one!.Type == slot && one.Quest != 0), ErrorCodes.QuestCollectionWrongStatus);

    /// <summary>Draws a quest that the player can do and that is unlike those in all places, and begins it.</summary>
    private static void Assign(Call call, QuestState quest)
    {
        HashSet<string> taken = [.. call.State.Quests!.Where(one => IsOnOffer(call, one!.Quest)).Select(one => call.Game.Online.Quests[one!.Quest].Kind)];
        QuestDefinition chosen = call.Chance.Pick([.. call.Game.Definitions.QuestDefinitions!.OfType<QuestDefinition>().Where(one =>
            call.Game.Online.Quests.TryGetValue(one.Quest, out QuestCount? count) && !taken.Contains(count.Kind) && (count.Needs is not { } needed || call.State.Owns(needed)))]);
        (quest.Quest, quest.QuestType, quest.Status, quest.Progress) = (chosen.Quest, chosen.QuestType, QuestStatus.InProgress, 0);
        quest.Parameters = DrawParameters(call, chosen);
    }

    /// <summary>The numbers in a quest's text. A quest that is about a driver names one from the player's sets.</summary>
    private static int[] DrawParameters(Call call, QuestDefinition quest)
    {
        if (quest.QuestScoring is not [{ ScoringType: ScoringTypes.BattleWithRacer }, ..])
        {
            return [];
        }
        Characters[] drivers = [.. call.State.CharacterLoadouts!.SelectMany(set => set!.CharacterSlots!).Select(slot => slot!.Character).Where(call.State.Owns).Distinct()];
        return [(int)call.Chance.Pick(drivers)];
    }
}
