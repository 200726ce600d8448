using Tarvo.Enums;
using Record = StateServerApi.PlayerEventState;

namespace Corvane.Backend.Player;

/// <summary>The live events that the player takes part in.</summary>
public sealed class PlayerEventStateDictionary() : StateDictionary<string, PlayerEventState, Record>(
    record => record.Type ?? "", type => new Record { Type = type }, record => new PlayerEventState(record))
{
    public override void IngestUpdate(Record?[]? records, UpdateOperations operation, bool reverse)
    {
        if (records is { Length: > 0 } && !reverse)
        {
            base.IngestUpdate(records, operation, reverse);
            QXEventDispatch.GenerateEvent("PlayerEventEnrolmentsUpdated");
        }
    }
}
