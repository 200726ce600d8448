using System.Globalization;
using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Data.Progress;
using Tarvo.Enums;
using Record = StateServerApi.QuestState;

namespace Corvane.Backend.Player;

/// <summary>A place for quests, with the one that the player has there. Sorts those first that can be worked on, then those that return soonest.</summary>
public sealed class QuestState : StateValueContainer<Record>, IComparable<QuestState>
{
    public QuestState(Record record)
    {
        Slot = record.Type;
        IngestUpdate(record, UpdateOperations.Set, reverse: false);
    }

    /// <summary>A copy that can be changed without the player's state.</summary>
    public QuestState(QuestState other) => CopyFrom(other);

    /// <summary>The place.</summary>
    public QuestSlot Slot { get; private set; }

    public Quests Quest { get; private set; }

    public QuestType Type { get; private set; }

    public QuestStatus Status { get; private set; } = QuestStatus.Inactive;

    /// <summary>What the game's data says about the quest, or null.</summary>
    public QuestDefinition? Definition => QuestDefinition.Get(Quest);

    /// <summary>What there is to do, with its requirement, the limit in one race and the driver for whom it counts.</summary>
    public string Description => Definition is not { } definition ? "" : string.Format(
        CultureInfo.CurrentCulture,
        definition.Description,
        CharacterDefinition.Get((Characters)DescriptionParameters.FirstOrDefault())?.Name ?? "",
        definition.Requirement,
        "",
        definition.QuestScoring.FirstOrDefault()?.ScoringLimit?.FirstOrDefault() ?? 0);

    /// <summary>When the place has a new quest.</summary>
    public DateTime UnlockTime { get; private set; } = TimeUtils.Epoch;

    public float Progress { get; private set; }

    /// <summary>The numbers in the quest's description.</summary>
    public IReadOnlyList<int> DescriptionParameters { get; private set; } = [];

    /// <summary>When the quest ends unfinished; the beginning of 1970 for never.</summary>
    public DateTime Expiry { get; private set; } = TimeUtils.Epoch;

    public int SpecialResetIndex { get; private set; }

    /// <summary>Complete as soon as the progress suffices, before the server says so.</summary>
    public QuestStatus PredictedStatus =>
        Definition is not { } definition ? QuestStatus.Inactive
        : Status == QuestStatus.InProgress && Progress >= definition.Requirement ? QuestStatus.Complete
        : Status;

    public DateTime PredictedUnlockTime => UnlockTime;

    /// <summary>How long a place stays empty after a quest.</summary>
    public TimeSpan RefreshTimeTotal => TimeSpan.FromMinutes(GlobalSettingsManager.QuestUnlockDelayInMinutes);

    /// <summary>A new quest can be had.</summary>
    public bool UnlockTimeExpired => Status == QuestStatus.Unlocking && UnlockTime <= ServerTime.CurrentTime;

    public TimeSpan RefreshTimeRemaining => UnlockTimeExpired ? TimeSpan.Zero : UnlockTime - ServerTime.CurrentTime;

    public bool Expires => Expiry > TimeUtils.Epoch;

    public bool IsExpired => Expires && Expiry <= ServerTime.CurrentTime;

    public void CopyFrom(QuestState other) =>
        (Slot, Quest, Type, Status, UnlockTime, Progress, DescriptionParameters, Expiry, SpecialResetIndex) =
        (other.Slot, other.Quest, other.Type, other.Status, other.UnlockTime, other.Progress, other.DescriptionParameters, other.Expiry, other.SpecialResetIndex);

    public int CompareTo(QuestState? other) =>
        other is null ? 1
        : Slot == other.Slot ? 0
        : (Status == QuestStatus.Unlocking, other.Status == QuestStatus.Unlocking) switch
        {
            (true, true) => RefreshTimeRemaining.CompareTo(other.RefreshTimeRemaining),
            var (waits, otherWaits) => waits.CompareTo(otherWaits),
        };

    public override Record ToRecord() => new()
    {
        Type = Slot,
        Quest = Quest,
        QuestType = Type,
        Status = Status,
        UnlockTime = UnlockTime.ToUnixTime(),
        Progress = (int)Progress,
        Parameters = [.. DescriptionParameters],
        Expiry = Expiry.ToUnixTime(),
        SpecialResetIndex = SpecialResetIndex,
    };

    public override void IngestUpdate(Record record, UpdateOperations operation, bool reverse)
    {
        // A negative progress stands for none, and is not taken off.
        Progress = operation == UpdateOperations.Inc && record.Progress < 0 ? Progress : operation.Apply(reverse, (int)Progress, record.Progress, record.ProgressIsSet);
        SpecialResetIndex = operation.Apply(reverse, SpecialResetIndex, record.SpecialResetIndex, record.SpecialResetIndexIsSet);
        if (operation.Sets(reverse))
        {
            UnlockTime = operation.Apply(reverse, UnlockTime, record.UnlockTime);
            Expiry = operation.Apply(reverse, Expiry, record.Expiry, record.ExpiryIsSet);
            Quest = record.Quest != 0 ? record.Quest : Quest;
            Type = record.QuestType != 0 ? record.QuestType : Type;
            Status = record.Status != 0 ? record.Status : Status;
            DescriptionParameters = record.Parameters ?? DescriptionParameters;
        }
    }
}
