using Tarvo.Enums;
using Record = StateServerApi.QuestState;

namespace Corvane.Backend.Player;

/// <summary>The player's quests. Who shows them hears of a change before it happens.</summary>
public sealed class QuestStateDictionary() : StateDictionary<QuestSlot, QuestState, Record>(
    record => record.Type, slot => new Record { Type = slot }, record => new QuestState(record))
{
    public override void IngestUpdate(Record?[]? records, UpdateOperations operation, bool reverse)
    {
        if (records is not null)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnIngestingQuestUpdate);
            base.IngestUpdate(records, operation, reverse);
        }
    }
}
