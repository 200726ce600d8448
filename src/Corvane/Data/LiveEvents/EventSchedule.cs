using Tarvo.Enums;

namespace Corvane.Data.LiveEvents;

/// <summary>One run of an event.</summary>
public sealed class EventSchedule(ClientDataApi.EventSchedule record)
{
    /// <summary>The id of this run.</summary>
    public string EventId => record.EventId ?? "";

    public Events Event => record.Event;

    public DateTime StartTime { get; } = ToTime(record.Start) ?? DateTime.UnixEpoch;

    /// <summary>Null when it is open.</summary>
    public DateTime? EndTime { get; } = record.End == 0 ? null : ToTime(record.End);

    private static DateTime? ToTime(long milliseconds) =>
        milliseconds >= DateTimeOffset.MinValue.ToUnixTimeMilliseconds() && milliseconds <= DateTimeOffset.MaxValue.ToUnixTimeMilliseconds()
            ? DateTimeOffset.FromUnixTimeMilliseconds(milliseconds).UtcDateTime
            : null;
}
