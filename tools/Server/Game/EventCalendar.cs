using System.Text.Json.Serialization;
using ClientDataApi;

namespace Server.Game;

/// <summary>When which event runs; after the last it begins again.</summary>
public sealed record EventCalendar(DateTimeOffset Start, int RepeatHours, IReadOnlyList<EventRun> Runs)
{
    /// <summary>Runs in which players took part already when the server began. They go on to their end, also where the calendar has become another one since.</summary>
    [JsonIgnore]
    public IReadOnlyList<EventSchedule> Begun { get; init; } = [];
}
