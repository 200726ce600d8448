using System.Globalization;
using Corvane.Data.LiveEvents;
using StateServerApi;
using Tarvo.Enums;
using EventReward = Corvane.Data.LiveEvents.EventReward;
using Record = StateServerApi.PlayerEventState;

namespace Corvane.Backend.Player;

/// <summary>The player's part in a live event.</summary>
public sealed class PlayerEventState : StateValueContainer<Record>
{
    public PlayerEventState(Record record)
    {
        Type = record.Type ?? "";
        IngestUpdate(record, UpdateOperations.Set, reverse: false);
    }

    /// <summary>A part that the server will soon confirm.</summary>
    public PlayerEventState(string eventId, string type, Events eventType, Segments segment) => (EventId, Type, Event, Segment) = (eventId, type, eventType, segment);

    /// <summary>By which the player's state knows it.</summary>
    public string Type { get; }

    /// <summary>The run of the event.</summary>
    public string EventId { get; private set; } = "";

    public Events Event { get; private set; }

    public DateTime Start { get; private set; } = TimeUtils.Epoch;

    /// <summary>Null when it is open.</summary>
    public DateTime? End { get; private set; }

    /// <summary>The group of players in which the player takes part.</summary>
    public Segments Segment { get; private set; }

    public EventStatusPlayer Status { get; private set; } = EventStatusPlayer.Inactive;

    /// <summary>Nothing is added to the rewards any more.</summary>
    public bool RewardsFinalised { get; set; }

    public IReadOnlyList<EventPurchase> Purchases { get; private set; } = [];

    public int Score { get; private set; }

    public IReadOnlyList<EventReward> Rewards { get; private set; } = [];

    /// <summary>The event runs for this player alone: such a run bears the event's own number.</summary>
    public bool IsPersonal => EventId == ((int)Event).ToString(CultureInfo.InvariantCulture);

    public bool IsActive =>
        (Status == EventStatusPlayer.Inactive && ServerTime.CurrentTime >= Start) || (Status == EventStatusPlayer.Active && ServerTime.CurrentTime < End);

    public override void IngestUpdate(Record record, UpdateOperations operation, bool reverse)
    {
        if (!operation.Sets(reverse))
        {
            return;
        }
        Event = record.Event != 0 ? record.Event : Event;
        EventId = string.IsNullOrEmpty(record.EventId) ? EventId : record.EventId;
        Segment = record.Segment != 0 ? record.Segment : Segment;
        Status = record.Status != 0 ? record.Status : Status;
        Score = operation.Apply(reverse, Score, record.Score);
        Start = operation.Apply(reverse, Start, record.Start);
        End = record.End == 0 ? End : TimeUtils.TryGetFromUnixTime(record.End, out DateTime end) ? end : null;
        Purchases = record.Purchases is { } purchases ? [.. purchases.OfType<EventPurchaseCount>().Select(one => new EventPurchase(one))] : Purchases;
        Rewards = record.Rewards is { } rewards ? [.. rewards.OfType<StateServerApi.EventReward>().Select(one => new EventReward(one))] : Rewards;
        RewardsFinalised = record.RewardsFinalisedIsSet || record.RewardsFinalised ? record.RewardsFinalised : RewardsFinalised;
    }

    public override Record ToRecord() => new()
    {
        Type = Type,
        EventId = EventId,
        Event = Event,
        Segment = Segment,
        Status = Status,
        Purchases = [.. Purchases.Select(one => one.ToRecord())],
        Score = Score,
        Start = Start.ToUnixTime(),
        End = End?.ToUnixTime() ?? 0,
        Rewards = [.. Rewards.Select(one => one.ToRecord())],
        RewardsFinalised = RewardsFinalised,
    };
}
