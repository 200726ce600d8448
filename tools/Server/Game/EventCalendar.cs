namespace Server.Game;

/// <summary>When which event runs; after the last it begins again.</summary>
public sealed record EventCalendar(DateTimeOffset Start, int RepeatHours, IReadOnlyList<EventRun> Runs);
