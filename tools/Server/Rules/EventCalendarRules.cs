using ClientDataApi;
using Server.Game;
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
        long first = calendar.Start.ToUnixTimeMilliseconds(), length = calendar.RepeatHours * Hour, round = (now - first) / length;
        return
            from turn in new[] { round - 1, round, round + 1 }
            where turn >= 0
            from run in calendar.Runs
            join definition in call.Game.Definitions.Events ?? [] on run.Event equals definition!.Event
            let start = first + (turn * length) + (run.AfterHours * Hour)
            let end = start + (long)(definition.DurationHours * Hour)
            where start - (long)(definition.AnnounceHours * Hour) <= now && now < end + (long)(definition.CooldownHours * Hour)
            select new EventSchedule { EventId = $"{run.Event}.{start / Hour}", Event = run.Event, Start = start, End = end };
    }
}
