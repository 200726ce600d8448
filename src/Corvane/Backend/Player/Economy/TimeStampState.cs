using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>When a player did something last; the beginning of 1970 for never.</summary>
public sealed class TimeStampState(PlayerTimeStamp record) : StateValueContainer<PlayerTimeStamp>
{
    public DateTime Value { get; private set; } = StateChange.ToTime(record.Value);

    public override void IngestUpdate(PlayerTimeStamp record, UpdateOperations operation, bool reverse) =>
        Value = operation.Sets(reverse) ? StateChange.ToTime(record.Value) : Value;

    public override PlayerTimeStamp ToRecord() => new() { Type = record.Type, Value = Value.ToUnixTime() };
}
