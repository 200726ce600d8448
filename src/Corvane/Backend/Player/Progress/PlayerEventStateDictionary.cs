using Tarvo.Enums;
using Record = StateServerApi.PlayerEventState;

namespace Corvane.Backend.Player;

/// <summary>The live events that the player takes part in.</summary>
public sealed class PlayerEventStateDictionary() : StateDictionary<string, PlayerEventState, Record>(
    record => record.Type ?? "", type => new Record { Type = type }, record => new PlayerEventState(record))
{
    /// <summary>The player's part in one run of an event, or null.</summary>
    public PlayerEventState? FindRun(string eventId)
    {
        foreach (PlayerEventState part in Values)
        {
            if (part.EventId == eventId)
            {
                return part;
            }
        }
        return null;
    }

    public override void IngestUpdate(Record?[]? records, UpdateOperations operation, bool reverse)
    {
        if (records is { Length: > 0 } && !reverse)
        {
            base.IngestUpdate(records, operation, reverse);
            QXEventDispatch.GenerateEvent(EventNames.PlayerEventEnrolmentsUpdated);
        }
    }
}
