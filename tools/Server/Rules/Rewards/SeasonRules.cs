using ClientDataApi;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Seasons of the higher leagues: enough races earn a box, which a higher league makes a better one.</summary>
internal static class SeasonRules
{
    private const long Minute = 60_000, Length = 28 * 24 * 60 * Minute;

    /// <summary>The season that runs; the game asks for the next one at its end.</summary>
    public static byte[] Schedules(Call call) =>
        new SeasonSchedules { Schedules = [new SeasonSchedule { Season = Number(call), End = End(call) }] }.encode();

    /// <summary>Adds a league race.</summary>
    public static void Count(Call call)
    {
        if (!TakesPart(call))
        {
            return;
        }
        SeasonState season = call.State.Seasons!.Current!;
        ChestCategory before = BoxOf(call, season);
        bool wasComplete = IsComplete(call, season);
        (season.Progress, season.Score) = (season.Progress + 1, Math.Max(season.Score, call.State.Resource(Resources.Trophies).Amount));
        season.LastChangeTime = call.Now;
        if (!wasComplete && IsComplete(call, season))
        {
            call.Notify(ClientNotificationCategory.SeasonRewardEarned, season.Season);
        }
        else if (wasComplete && BoxOf(call, season) != before)
        {
            call.Notify(ClientNotificationCategory.SeasonRewardUpgraded, season.Season);
        }
    }

    /// <summary>Greets a player whose league is the first that takes part.</summary>
    public static void Enter(Call call, TierDefinition left)
    {
        if (!left.SeasonParticipation && TakesPart(call))
        {
            call.Notify(ClientNotificationCategory.SeasonStarted, call.State.Seasons!.Current!.Season);
        }
    }

    /// <summary>Ends the player's season when its time is over, and begins the one that runs.</summary>
    public static void CatchUp(Call call)
    {
        SeasonStates seasons = call.State.Seasons ??= new SeasonStates();
        int number = Number(call);
        if (seasons.Current is { } kept && (kept.Season > number || (number == call.Account.LaterSeason && !IsComplete(call, kept))))
        {
            // the clock was ahead, or is behind now: what was driven counts for the season that runs by it, and for the later one again once that is back
            (call.Account.LaterSeason, kept.Season) = (kept.Season > number ? kept.Season : 0, number);
        }
        if (seasons.Current is not { } current || current.Season < number)
        {
            if (seasons.Current is { Season: > 0 } old)
            {
                Close(call, old);
                seasons.Previous = old;
            }
            call.Account.LaterSeason = 0;
            seasons.Current = new SeasonState { Season = number, Score = call.State.Resource(Resources.Trophies).Amount, LastChangeTime = call.Now };
            if (TakesPart(call))
            {
                call.Notify(ClientNotificationCategory.SeasonStarted, number);
            }
        }
        else if (TakesPart(call) && call.Account.LastSeasonWarning != number && End(call) - call.Now < call.Game.Settings.SeasonEndingSoonNoticeMinutes * Minute)
        {
            call.Account.LastSeasonWarning = number;
            call.Notify(ClientNotificationCategory.SeasonEndingSoon, number);
        }
    }

    /// <summary>Pays for a season. Trophies beyond the last league's become prestige.</summary>
    private static void Close(Call call, SeasonState season)
    {
        if (!TakesPart(call))
        {
            return;
        }
        if (season.Progress > 0)
        {
            call.Notify(ClientNotificationCategory.SeasonResult, season.Season);
        }
        if (IsComplete(call, season) && BoxOf(call, season) is not 0 and var box)
        {
            Chests.Place(call, ChestOrigin.Season, Chests.TypeOf(call, box));
        }
        Resource trophies = call.State.Resource(Resources.Trophies);
        int most = call.Game.Definitions.Tiers!.Where(tier => tier!.SeasonTrophyReset > 0).Min(tier => (int?)tier!.SeasonTrophyReset) ?? int.MaxValue;
        if (trophies.Amount > most)
        {
            call.State.Resource(Resources.Prestige).Amount += trophies.Amount - most;
            call.Notify(ClientNotificationCategory.SeasonPrestigeEarned, trophies.Amount - most);
            trophies.Amount = most;
        }
    }

    private static bool TakesPart(Call call) => TrophyRules.League(call.Server, call.State).SeasonParticipation;

    private static bool IsComplete(Call call, SeasonState season) => season.Progress >= call.Game.Settings.SeasonProgressRequirement;

    /// <summary>The box for the highest league that the player has been in.</summary>
    private static ChestCategory BoxOf(Call call, SeasonState season) =>
        call.Game.Definitions.Tiers!.Where(tier => tier!.Tier == call.State.Tier || tier.EntryTrophies <= season.Score).MaxBy(tier => tier!.TierIndex)!.SeasonChestCategory;

    private static int Number(Call call) => 1 + (int)((call.Now - Start(call)) / Length);

    private static long End(Call call) => Start(call) + (Number(call) * Length);

    private static long Start(Call call) => call.Server.Calendar.Start.ToUnixTimeMilliseconds();
}
