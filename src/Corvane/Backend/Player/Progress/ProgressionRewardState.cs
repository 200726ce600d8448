using Tarvo.Enums;
using Record = StateServerApi.ProgressionRewardState;

namespace Corvane.Backend.Player;

/// <summary>How far a player has come with a long-term reward.</summary>
public sealed class ProgressionRewardState(Record record) : StateValueContainer<Record>
{
    public ProgressionReward Type { get; } = record.Type;

    public int CompletedTiers { get; private set; } = record.CompletedTiers;

    public int Progress { get; private set; } = record.Progress;

    /// <summary>Applies a change and tells what it adds to the progress.</summary>
    public override void IngestUpdate(Record record, UpdateOperations operation, bool reverse)
    {
        int before = Progress;
        Progress = operation.Apply(reverse, Progress, record.Progress);
        CompletedTiers = operation.Apply(reverse, CompletedTiers, record.CompletedTiers);
        if (!reverse)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnProgressionRewardDataIngested, Type, Progress - before);
        }
    }

    public override Record ToRecord() => new() { Type = Type, CompletedTiers = CompletedTiers, Progress = Progress };
}
