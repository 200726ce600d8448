using ClientDataApi;
using Server.Accounts;
using Server.Game;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>When live events run.</summary>
internal static class EventCalendarRules
{
    private const long Hour = 3_600_000;

    /// <summary>The runs that the game has to know of now: those that are announced, under way, or just over.</summary>
    public static byte[] Schedules(Call call) => new EventScheduleList { EventSchedules = [.. Runs(call)] }.encode();

    public static IEnumerable<EventSchedule> Runs(Call call)
    {
        (EventCalendar calendar, long now) = (call.Server.Calendar, call.Now);
        return
            from run in calendar.Begun.Concat(Planned(call).Where(run => !calendar.Begun.Any(begun => begun.Start < run.End && run.Start < begun.End)))
            join definition in call.Game.Definitions.Events ?? [] on run.Event equals definition!.Event
            where run.Start - (long)(definition.AnnounceHours * Hour) <= now && now < run.End + (long)(definition.CooldownHours * Hour)
            select run;
    }

    /// <summary>The calendar with all runs in which somebody takes part. Those of events that the game no longer knows are over.</summary>
    public static EventCalendar GoOn(EventCalendar calendar, GameData game, IEnumerable<Account> players) => calendar with
    {
        Begun =
        [
            .. from player in players
               from part in (player.State.Events ?? []).OfType<PlayerEventState>()
               group part by part.EventId into run
               let part = run.First()
               where Array.Exists(game.Definitions.Events!, one => one!.Event == part.Event)
               select new EventSchedule { EventId = part.EventId, Event = part.Event, Start = part.Start, End = part.End },
        ],
    };

    /// <summary>What the calendar has in the round that is on, the one before and the next.</summary>
    private static IEnumerable<EventSchedule> Planned(Call call)
    {
        EventCalendar calendar = call.Server.Calendar;
        long first = calendar.Start.ToUnixTimeMilliseconds(), length = calendar.RepeatHours * Hour, round = (call.Now - first) / length;
        return
            from turn in new[] { round - 1, round, round + 1 }
            where turn >= 0
            from run in calendar.Runs
            join definition in call.Game.Definitions.Events ?? [] on run.Event equals definition!.Event
            let start = first + (turn * length) + (run.AfterHours * Hour)
            select new EventSchedule { EventId = $"{run.Event}.{start / Hour}", Event = run.Event, Start = start, End = start + (long)(definition.DurationHours * Hour) };
    }
}
