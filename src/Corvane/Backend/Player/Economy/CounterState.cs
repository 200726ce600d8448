using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>Something that the server counts for a player, such as races won.</summary>
public sealed class CounterState(PlayerCounter record) : StateValueContainer<PlayerCounter>
{
    public int Value { get; private set; } = record.Value;

    public override void IngestUpdate(PlayerCounter record, UpdateOperations operation, bool reverse)
    {
        Value = operation.Apply(reverse, Value, record.Value, record.ValueIsSet);
        if (record.Type is Counters.IAPCount or Counters.RacesWon)
        {
            QXEventDispatch.GenerateEvent(record.Type == Counters.IAPCount ? "IAPCountUpdated" : "RacesWonUpdated");
        }
    }

    public override PlayerCounter ToRecord() => new() { Type = record.Type, Value = Value };
}
