using Tarvo.Enums;
using Record = StateServerApi.SeasonState;

namespace Corvane.Backend.Player;

/// <summary>How a player has done in a season.</summary>
public sealed class SeasonState(Record? record = null) : StateValueContainer<Record>
{
    public int Season { get; private set; } = record?.Season ?? 0;

    public int Progress { get; private set; } = record?.Progress ?? 0;

    public int Score { get; private set; } = record?.Score ?? 0;

    public DateTime LastChangeTime { get; private set; } = StateChange.ToTime(record?.LastChangeTime ?? 0);

    public override void IngestUpdate(Record record, UpdateOperations operation, bool reverse)
    {
        Season = operation.Apply(reverse, Season, record.Season, record.SeasonIsSet);
        Progress = operation.Apply(reverse, Progress, record.Progress, record.ProgressIsSet);
        Score = operation.Apply(reverse, Score, record.Score, record.ScoreIsSet);
        LastChangeTime = operation.Apply(reverse, LastChangeTime, record.LastChangeTime, record.LastChangeTimeIsSet);
    }

    public override Record ToRecord() => new() { Season = Season, Progress = Progress, Score = Score, LastChangeTime = LastChangeTime.ToUnixTime() };
}
