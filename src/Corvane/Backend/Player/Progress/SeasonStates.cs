using Tarvo.Enums;
using Record = StateServerApi.SeasonStates;

namespace Corvane.Backend.Player;

/// <summary>The season that runs, and the one before it.</summary>
public sealed class SeasonStates(Record? record = null) : StateValueContainer<Record>
{
    public SeasonState Current { get; } = new(record?.Current);

    public SeasonState Previous { get; } = new(record?.Previous);

    public override void IngestUpdate(Record record, UpdateOperations operation, bool reverse)
    {
        QXEventDispatch.GenerateEvent(EventNames.IngestingSeasonUpdate);
        if (record.Current is { } current)
        {
            Current.IngestUpdate(current, operation, reverse);
        }
        if (record.Previous is { } previous)
        {
            Previous.IngestUpdate(previous, operation, reverse);
        }
        if (record.Current is not null || record.Previous is not null)
        {
            QXEventDispatch.GenerateEvent(EventNames.PlayerSeasonStateUpdated);
        }
    }

    public override Record ToRecord() => new() { Current = Current.ToRecord(), Previous = Previous.ToRecord() };
}
