using ClientDataApi;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Seasons of the higher leagues: enough races earn a box, which a higher league makes a better one.</summary>
internal static class SeasonRules
{
    private const long Minute = 60_000, Day = 24 * 60 * Minute, Length = 28 * Day;

    /// <summary>The season that runs; the game asks for the next one at its end.</summary>
    public static byte[] Schedules(Call call) =>
        new SeasonSchedules { Schedules = [new SeasonSchedule { Season = Number(call, call.Now), End = End(call) }] }.encode();

    /// <summary>Adds a league race.</summary>
    public static void Count(Call call)
    {
        if (!TakesPart(call))
        {
            return;
        }
        SeasonState season = call.State.Seasons!.Current!;
        ChestCategory before = BoxOf(call, season);
        bool wasComplete = IsComplete(call, season.Progress);
        (season.Progress, season.Score) = (season.Progress + 1, Math.Max(season.Score, call.State.Resource(Resources.Trophies).Amount));
        season.LastChangeTime = call.Now;
        if (!wasComplete && IsComplete(call, season.Progress))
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

    /// <summary>
    /// Ends the player's season when its time is over, and begins the one that runs. A clock that is wrong for a while costs nobody a race, and no race counts for
    /// two boxes.
    /// </summary>
    public static void CatchUp(Call call)
    {
        SeasonStates seasons = call.State.Seasons ??= new SeasonStates();
        int number = Number(call, call.Now);
        if (seasons.Current is { } kept)
        {
            TakeOver(call, kept);
            if (kept.Season > number)
            {
                GoBack(call, kept, number);
            }
            else if (kept.Season < number && IsBack(call, kept, number))
            {
                (kept.Season, kept.Progress) = (number, kept.Progress - call.Account.InterruptedSeason!.RacesBefore);
                call.Account.InterruptedSeason = null;
            }
        }
        if (seasons.Current is not { } current || current.Season < number)
        {
            if (seasons.Current is { } old)
            {
                Close(call, old);
                seasons.Previous = old;
            }
            call.Account.InterruptedSeason = null;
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
        call.State.Counter(Counters.TotalPrestige).Value = call.State.Resource(Resources.Prestige).Amount;
    }

    /// <summary>Earlier servers gave a season another number while their clock was behind, and one below 1 before the first.</summary>
    private static void TakeOver(Call call, SeasonState season)
    {
        int later = call.Account.LaterSeason;
        season.Season = later > 0 && (!IsComplete(call, season.Progress) || Number(call, season.LastChangeTime) == later) ? later : Math.Max(1, season.Season);
        call.Account.LaterSeason = 0;
    }

    /// <summary>
    /// The clock was ahead, or is behind now; only time can tell. Until then all races count for the season that runs by it, with those that the player had in it before.
    /// </summary>
    private static void GoBack(Call call, SeasonState season, int number)
    {
        InterruptedSeason interrupted = call.Account.InterruptedSeason ?? new InterruptedSeason(season.Season, season.Progress, season.LastChangeTime, 0);
        // races of a time that is still to come were driven while the clock was ahead, too: that season was another one
        int before = call.State.Seasons!.Previous is { } previous && previous.Season == number && previous.LastChangeTime <= call.Now + Day ? previous.Progress : 0;
        (season.Season, season.Progress) = (number, season.Progress - interrupted.RacesBefore + before);
        call.Account.InterruptedSeason = interrupted with { RacesBefore = before };
    }

    /// <summary>
    /// Whether the clock was behind, so that the season that it shows now has run all the time. Races that have become enough for a box since it went back are paid for
    /// first; those that were enough before wait for the season's end.
    /// </summary>
    private static bool IsBack(Call call, SeasonState season, int number) =>
        call.Account.InterruptedSeason is { } interrupted && interrupted.Season == number && interrupted.LastChangeTime <= call.Now + Day
        && (IsComplete(call, interrupted.Races) || !IsComplete(call, season.Progress - RacesPaid(call)));

    /// <summary>Pays for a season. Trophies beyond the last league's become prestige.</summary>
    private static void Close(Call call, SeasonState season)
    {
        if (!TakesPart(call))
        {
            return;
        }
        int paid = RacesPaid(call);
        bool isComplete = IsComplete(call, season.Progress - paid);
        if (isComplete || (season.Progress > 0 && paid == 0))
        {
            call.Notify(ClientNotificationCategory.SeasonResult, season.Season);
        }
        if (isComplete && BoxOf(call, season) is not 0 and var box)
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

    /// <summary>The races of the player's season for which there was a box already, since a clock that was ahead had ended it.</summary>
    private static int RacesPaid(Call call) => call.Account.InterruptedSeason is { } interrupted && IsComplete(call, interrupted.RacesBefore) ? interrupted.RacesBefore : 0;

    private static bool TakesPart(Call call) => TrophyRules.League(call.Server, call.State).SeasonParticipation;

    private static bool IsComplete(Call call, int races) => races >= call.Game.Settings.SeasonProgressRequirement;

    /// <summary>The box for the highest league that the player has been in.</summary>
    private static ChestCategory BoxOf(Call call, SeasonState season) =>
        call.Game.Definitions.Tiers!.Where(tier => tier!.Tier == call.State.Tier || tier.EntryTrophies <= season.Score).MaxBy(tier => tier!.TierIndex)!.SeasonChestCategory;

    /// <summary>The season of a time; before the first one has begun it is that one.</summary>
    private static int Number(Call call, long time) => 1 + (int)Math.Max(0, (time - Start(call)) / Length);

    private static long End(Call call) => Start(call) + (Number(call, call.Now) * Length);

    private static long Start(Call call) => call.Server.Calendar.Start.ToUnixTimeMilliseconds();
}
