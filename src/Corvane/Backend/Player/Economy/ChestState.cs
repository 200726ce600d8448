using Corvane.Data.Chests;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>A place for chests, and how far the one in it has come. What the server will say next is predicted from its clock.</summary>
public sealed class ChestState : StateValueContainer<Chest>
{
    /// <summary>Sent in place of a number when there is none.</summary>
    private const int NoCount = 255;

    public ChestState(Chest record)
    {
        Origin = record.Type;
        OpeningMessageId = record.OpeningMessageId;
        IngestUpdate(record, UpdateOperations.Set, reverse: false);
    }

    /// <summary>The place.</summary>
    public ChestOrigin Origin { get; }

    public ChestType Type { get; private set; }

    public ChestStatus Status { get; private set; } = ChestStatus.Inactive;

    public DateTime UnlockTime { get; private set; } = TimeUtils.Epoch;

    /// <summary>The chests that wait here to be opened.</summary>
    public int UnlockedCount { get; private set; }

    public int Multiplier { get; private set; } = 1;

    public ChestCategory ChestCategory { get; private set; }

    public ChestBehaviour ChestBehaviour { get; private set; } = ChestBehaviour.DetermineTypeOnOpen;

    /// <summary>What the player reads when it is opened.</summary>
    public Strings OpeningMessageId { get; }

    /// <summary>Null for a chest whose type shows only when it is opened.</summary>
    public ChestTypeDefinition? ChestTypeDefinition => ChestDefinitions.GetChestTypeDefinition(Type);

    public ChestOriginDefinition? ChestOriginDefinition => ChestDefinitions.GetChestOriginDefinition(Origin);

    public ChestCategoryDefinition? ChestCategoryDefinition =>
        ChestBehaviour == ChestBehaviour.DetermineTypeOnOpen ? ChestDefinitions.GetChestCategoryDefinition(ChestCategory) : ChestTypeDefinition;

    /// <summary>What a player of a tier finds in it.</summary>
    public ChestType ResolvedChestType(Tiers tier) => ChestBehaviour == ChestBehaviour.DetermineTypeOnOpen ? ChestDefinitions.GetChestTypeFromCategory(ChestCategory, tier) : Type;

    /// <summary>It is due, and the server has not said so yet.</summary>
    public bool HasExpired => Status == ChestStatus.Unlocking && UnlockTime <= ServerTime.CurrentTime;

    /// <summary>Whether the predicted values differ from what the server said last.</summary>
    public bool PredictionActive => HasExpired;

    /// <summary>Each opening time that has passed adds a chest, as many as the place holds.</summary>
    public int PredictedUnlockedCount => HasExpired ? Math.Clamp(UnlockedCount + PeriodsPassed + 1, 0, MaxChestsStack) : UnlockedCount;

    public ChestStatus PredictedStatus => !HasExpired ? Status : PredictedUnlockedCount < MaxChestsStack ? ChestStatus.Unlocking : ChestStatus.Unlocked;

    /// <summary>When the next chest is due.</summary>
    public DateTime PredictedUnlockTime => PredictionActive && PredictedStatus == ChestStatus.Unlocking ? UnlockTime + ((PeriodsPassed + 1) * UnlockTimeTotal) : UnlockTime;

    /// <summary>How long a chest takes altogether; zero while the data does not tell.</summary>
    public TimeSpan UnlockTimeTotal => TimeSpan.FromSeconds(ChestCategoryDefinition?.OpeningTimeSeconds ?? 0);

    /// <summary>How long the next chest takes; negative when it is overdue.</summary>
    public TimeSpan UnlockTimeRemaining => PredictedUnlockTime - ServerTime.CurrentTime;

    private int MaxChestsStack => ChestOriginDefinition?.MaxChestsStack ?? 1;

    /// <summary>The whole opening times since the chest was due.</summary>
    private int PeriodsPassed => UnlockTimeTotal > TimeSpan.Zero ? (int)((ServerTime.CurrentTime - UnlockTime) / UnlockTimeTotal) : 0;

    public override void IngestUpdate(Chest record, UpdateOperations operation, bool reverse)
    {
        if (record.UnlockedCount != NoCount)
        {
            UnlockedCount = operation.Apply(reverse, UnlockedCount, record.UnlockedCount, isSet: true);
        }
        if (operation.Sets(reverse))
        {
            Status = record.Status != 0 ? record.Status : Status;
            UnlockTime = operation.Apply(reverse, UnlockTime, record.UnlockTime);
            Type = record.ChestType != 0 ? record.ChestType : Type;
            Multiplier = record.Multiplier != 0 ? record.Multiplier : Multiplier;
            ChestCategory = record.ChestCategory != 0 ? record.ChestCategory : ChestCategory;
            ChestBehaviour = record.ChestBehaviour != 0 ? record.ChestBehaviour : ChestBehaviour;
        }
    }

    public override Chest ToRecord() => new()
    {
        Type = Origin,
        Status = Status,
        UnlockTime = UnlockTime.ToUnixTime(),
        UnlockedCount = UnlockedCount,
        ChestType = Type,
        Multiplier = Multiplier,
        ChestCategory = ChestCategory,
        ChestBehaviour = ChestBehaviour,
        OpeningMessageId = OpeningMessageId,
    };
}
