using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>What the player's quests have in common.</summary>
public sealed class QuestDataState(QuestData? record = null) : StateValueContainer<QuestData>
{
    /// <summary>When a quest can be exchanged again.</summary>
    public DateTime QuestDismissResetTime { get; private set; } = StateChange.ToTime(record?.DismissalExpireTime ?? 0);

    public override void IngestUpdate(QuestData record, UpdateOperations operation, bool reverse) =>
        QuestDismissResetTime = operation.Apply(reverse, QuestDismissResetTime, record.DismissalExpireTime, isSet: true);

    public override QuestData ToRecord() => new() { DismissalExpireTime = QuestDismissResetTime.ToUnixTime() };
}
