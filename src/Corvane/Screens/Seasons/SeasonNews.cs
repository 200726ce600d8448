using Corvane.Data;
using Corvane.Meta.Economy;
using Corvane.Meta.Platform;
using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Corvane.Screens.Chests;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>What leagues and seasons have to tell over the home page. Each method shows one thing, if it is due, and tells whether it was.</summary>
public static class SeasonNews
{
    /// <summary>The last season whose end was told since the game began. Its box may not have opened.</summary>
    private static int? s_toldSeason;

    private static readonly TimeSpan s_lastDay = TimeSpan.FromDays(1);

    /// <summary>What is no news any more once its season is over.</summary>
    private static readonly ClientNotificationCategory[] s_passing =
        [ClientNotificationCategory.SeasonStarted, ClientNotificationCategory.SeasonEndingSoon, ClientNotificationCategory.SeasonRewardEarned, ClientNotificationCategory.SeasonRewardUpgraded];

    /// <summary>The player has yet to hear of the season that runs.</summary>
    public static bool IsStartUntold => SeasonManager.CurrentSeason.SeasonNumber is var season
        && News?.IsNotificationActive(ClientNotificationCategory.SeasonStarted, season) == true && SeasonManager.Instance!.LastSeenSeasonStartedNotification != season;

    /// <summary>The player has yet to hear of a new league or of how a season has ended.</summary>
    public static bool IsLeagueOrResultUntold => new[] { ClientNotificationCategory.TierUp, ClientNotificationCategory.SeasonResult }.Any(category => News?.GetNotificationCategoryCounts(category) > 0);

    private static ClientNotificationManager? News => ProcessManager.GetSystemSafe<ClientNotificationManager>();

    /// <summary>Of several seasons that have ended only the last one is told.</summary>
    public static bool TryShowResult(Action? callback)
    {
        int season = SeasonManager.PreviousSeason.SeasonNumber;
        bool hasBox = ChestsManager.GetChest(ChestOrigin.Season) is { PredictedUnlockedCount: > 0 };
        s_toldSeason = hasBox ? s_toldSeason : null;
        if (AppFlow.Offline || ((!hasBox || s_toldSeason == season) && News?.GetNotificationCategoryCounts(ClientNotificationCategory.SeasonResult) is null or 0))
        {
            return false;
        }
        s_toldSeason = season;
        News?.MarkCategorySeen(ClientNotificationCategory.SeasonResult);
        return season > 0
            ? Show(DialogPageIdentifier.season_results, null, callback)
            : Show(DialogPageIdentifier.auto_chest_opening, new ChestInfoDialogParameters(ChestOrigin.Season), callback);       // a gift, for no season of the player's
    }

    /// <summary>Of several new leagues only the highest counts.</summary>
    public static bool TryShowLeague(Action? callback)
    {
        TierDefinition[] leagues = [.. (News?.GetNotificationCategoryPayload(ClientNotificationCategory.TierUp) ?? []).Select(tier => TierDefinition.Get((Tiers)tier)).OfType<TierDefinition>()];
        TierDefinition? reached = leagues.MaxBy(tier => tier.TierIndex);
        if (reached is null)
        {
            return false;
        }
        News!.MarkCategorySeen(ClientNotificationCategory.TierUp);
        Characters[] drivers = [.. leagues.OrderBy(tier => tier.TierIndex).SelectMany(tier => CharactersManager.GetCharacterDefinitionsUnlockedAtTier(tier.Tier)).Select(driver => driver.CharacterID)];
        return Show(DialogPageIdentifier.tier_unlocked, new TierUnlockedDialogParameters(reached) { NewDrivers = [.. drivers.Where(driver => !CharactersManager.GetCharacterState(driver).IsLocked)] }, callback);
    }

    /// <summary>The notice stays until the player has looked at the page of the season, which greets those who are new to it. On a season's last day there is nothing left to begin.</summary>
    public static bool TryShowStart(Action? callback)
    {
        int season = SeasonManager.CurrentSeason.SeasonNumber;
        if (SeasonManager.CurrentSeason is { HasReachedEndTime: false } ending && ending.TimeRemainingToEnd < s_lastDay)
        {
            News?.MarkCategorySeen(ClientNotificationCategory.SeasonStarted);
        }
        Array.ForEach(s_passing, category => News?.MarkNotificationsOfCategorySeen(category, News.GetNotificationCategoryPayload(category).Where(told => told != season)));
        return !AppFlow.Offline && IsStartUntold && Show(DialogPageIdentifier.season_started, null, callback);
    }

    private static bool Show(DialogPageIdentifier page, GuiPageParameters? parameters, Action? callback)
    {
        DialogSystem.Instance.EnqueuePage(page, parameters);
        callback?.Invoke();
        return true;
    }
}
