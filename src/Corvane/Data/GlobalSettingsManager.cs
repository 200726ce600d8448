using Protocol;
using Settings = ClientDataApi.GlobalSettings;

namespace Corvane.Data;

/// <summary>The numbers of the game's definitions that belong to no table, as they are now; zeros before there are any.</summary>
public static class GlobalSettingsManager
{
    private static readonly Settings s_none = new();
    private static (Settings? Settings, NameRules Rules) s_names = (null, new NameRules(s_none));

    /// <summary>How long a player has to wait before telling another age, or another name.</summary>
    public static int TimeBetweenAgeSetsMinutes => Current.TimeBetweenAgeSetsMinutes;

    public static int TimeBetweenNameSetsMinutes => Current.TimeBetweenNameSetsMinutes;

    /// <summary>The names that a player may take before the waiting begins.</summary>
    public static int NumberFreeNameEntries => Current.FreeNameEntries;

    /// <summary>What players can be called.</summary>
    public static NameRules Names => s_names.Settings == Current ? s_names.Rules : (s_names = (Current, new NameRules(Current))).Rules;

    /// <summary>Letters of a code that joins two devices.</summary>
    public static int AccountLinkCodeLength => Current.AccountLinkCodeLength;

    /// <summary>A game that was left alone for longer begins anew.</summary>
    public static int TimeIdleToForceRestartSeconds => Current.TimeIdleToForceRestartSeconds;

    public static int TimeBetweenLeaderboardRequestsMinutes => Current.TimeBetweenLeaderboardRequestsMinutes;

    public static bool DisableLeaderboardsButton => Current.DisableLeaderboardsButton;

    /// <summary>So long after the game was left the device tells of a driver who waits as a gift.</summary>
    public static int GiveawayRewardNotificationDelayMinutes => Current.GiveawayRewardNotificationDelayMinutes;

    /// <summary>So long after the game was left the device tells of a new week on the boards, and of a reward that waits.</summary>
    public static int LeaderboardNotificationDelayMinutes => Current.LeaderboardNotificationDelayMinutes;

    /// <summary>How long a place for quests stays empty after a quest.</summary>
    public static int QuestUnlockDelayInMinutes => Current.QuestUnlockDelayInMinutes;

    /// <summary>How long until the player can exchange another quest, in hours rounded up.</summary>
    public static int TimeBetweenQuestRefreshesHours => (int)Math.Ceiling(TimeBetweenQuestRefreshesMinutes / 60f);

    public static int TimeBetweenQuestRefreshesMinutes => Current.QuestDismissResetTimeInMinutes;

    public static int NumberOfQuestRefreshesPerDay => Current.QuestRefreshesPerDay;

    /// <summary>How long friends who are all ready can still change their minds.</summary>
    public static int RaceStartCountdownSeconds => Current.RaceStartCountdownSeconds;

    /// <summary>The boxes that races can bring in a day.</summary>
    public static int VictoryChestDailyLimit => Current.VictoryChestDailyLimit;

    /// <summary>How long that day lasts, from its first win.</summary>
    public static int VictoryChestResetTimeMinutes => Current.VictoryChestResetTimeMinutes;

    /// <summary>How many wins bring twice the trophies, and after how long they do so again.</summary>
    public static int DoubleTrophyRaceRewardMaxCount => Current.DoubleTrophyRaceRewardMaxCount;

    public static int DoubleTrophyRaceRewardResetMinutes => Current.DoubleTrophyRaceRewardResetMinutes;

    /// <summary>The least that a race brings new players in trophies; negative for what they can lose.</summary>
    public static int MinimumTrophyChangeDuringFTUE => Current.MinimumTrophyChangeDuringFTUE;

    /// <summary>The league races that make a season count.</summary>
    public static int SeasonProgressRequirement => Current.SeasonProgressRequirement;

    /// <summary>So close to a season's end the player is told that a race may not count for it.</summary>
    public static int SeasonMayNotCountNoticeMinutes => Current.SeasonMayNotCountNoticeMinutes;

    /// <summary>So long before a season's end the device reminds the player of it; 0 for never.</summary>
    public static int SeasonEndsSoonCanImproveInHours => Current.SeasonEndsSoonCanImproveInHours;

    /// <summary>After so many days the device invites an absent player back; 0 for never, as with all that follow.</summary>
    public static int LocalReturnInDays => Current.LocalReturnInDays;

    /// <summary>So long before a live event's end the device reminds the player of it.</summary>
    public static int EventEndsInHours => Current.EventEndsInHours;

    /// <summary>The same for a goal of all players.</summary>
    public static int CommunityChallengeAlmostOverInDays => Current.CommunityChallengeAlmostOverInDays;

    /// <summary>So many days a reward of a goal of all players may lie before the device reminds the player of it.</summary>
    public static int CommunityChallengeUnclaimedRewardInDays => Current.CommunityChallengeUnclaimedRewardInDays;

    private static Settings Current => DataManager.GameDefinitions?.GlobalSettings ?? s_none;
}
