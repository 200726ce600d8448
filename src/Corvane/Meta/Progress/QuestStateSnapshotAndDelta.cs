using Corvane.Backend.Player;
using Tarvo.Enums;

namespace Corvane.Meta.Progress;

/// <summary>A quest as it was before the latest news, and what they added, for whoever shows the difference.</summary>
public sealed class QuestStateSnapshotAndDelta
{
    /// <summary>Null before the first news.</summary>
    public QuestState? Snapshot { get; private set; }

    public QuestStatus PreviousStatus => Snapshot?.PredictedStatus ?? QuestStatus.Inactive;

    /// <summary>The status after the news.</summary>
    public QuestStatus Status { get; private set; } = QuestStatus.Inactive;

    public float ProgressDelta { get; private set; }

    /// <summary>Nobody has shown the difference yet.</summary>
    public bool Active { get; private set; }

    /// <summary>The difference has been shown.</summary>
    public void MarkAsInactive() => Active = false;

    internal void SetSnapshot(QuestState quest) => (Snapshot, Active) = (new QuestState(quest), true);

    /// <summary>Compares with the quest that is there now. Only one that was worked on, and is still the same, has gained anything.</summary>
    internal void SetDeltas(QuestState? now)
    {
        if (!Active || Snapshot is not { } before)
        {
            return;
        }
        Status = now?.Status ?? QuestStatus.Inactive;
        bool isSame = before.Status == QuestStatus.InProgress && now?.Quest == before.Quest;
        ProgressDelta = !isSame ? 0
            : Status == QuestStatus.InProgress ? now!.Progress - before.Progress
            : Status == QuestStatus.Complete ? (before.Definition?.Requirement ?? before.Progress) - before.Progress
            : 0;
    }
}
