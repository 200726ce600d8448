using Corvane.Data.Rewards;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>How far a player has come in a row of gifts, and when the next one is there.</summary>
public sealed class FreeGiftState(FreeGift record) : StateValueContainer<FreeGift>
{
    public FreeGiftType Type { get; } = record.Type;

    /// <summary>The cycles before this one, and the gifts taken in this one.</summary>
    public int CycleIndex { get; private set; } = record.CycleIndex;

    public int CycleScore { get; private set; } = record.CycleScore;

    public DateTime LastCycleResetTime { get; private set; } = StateChange.ToTime(record.LastCycleResetTime);

    public DateTime LastClaimedGiftTime { get; private set; } = StateChange.ToTime(record.LastClaimedGiftTime);

    /// <summary>A new cycle is due.</summary>
    public bool HasPassedRefreshTime => GetSecondsUntilPredictedRefresh() < 0;

    private FreeGiftsDefinition? Definition => FreeGiftsDefinition.Get(Type);

    private IReadOnlyList<RewardScheduleDefinition> Steps => Definition?.RewardCycle ?? [];

    /// <summary>The place of the next gift in its row; -1 when there are none.</summary>
    public int GetCurrentRewardIndex(out FreeGiftsDefinition? definition)
    {
        definition = Definition;
        int score = CycleScore + ((definition?.NumberOfGiftsPerCycle ?? 0) * CycleIndex);
        return Math.Min(Steps.TakeWhile(step => step.Requirement <= score).Count(), Steps.Count - 1);
    }

    /// <summary>The next gift, or null when there are none.</summary>
    public RewardScheduleDefinition? GetCurrentRewardScheduleDefinition() => Steps.ElementAtOrDefault(GetCurrentRewardIndex(out _));

    /// <summary>The first gift after that one, if need be of those that a condition picks; null when there is none.</summary>
    public RewardScheduleDefinition? GetNextRewardScheduleDefinition(Func<RewardScheduleDefinition, bool>? validator = null) =>
        Steps.Skip(GetCurrentRewardIndex(out _) + 1).FirstOrDefault(validator ?? (_ => true));

    /// <summary>How long the player has to wait for the next gift. Not positive when it is there.</summary>
    /// <param name="collectionTime">When it is there.</param>
    /// <param name="waitsForRefresh">It is the first one of the next cycle.</param>
    public TimeSpan GetNextGiftCollectionTimeLeft(out DateTime collectionTime, out bool waitsForRefresh)
    {
        DateTime refresh = GetPredictedRefreshDate(), cooledDown = LastClaimedGiftTime.AddMinutes(Definition?.ClaimCooldownMinutes ?? 0);
        waitsForRefresh = CycleScore >= (Definition?.NumberOfGiftsPerCycle ?? 0) || refresh < cooledDown;
        collectionTime = waitsForRefresh ? refresh : cooledDown;
        return collectionTime - ServerTime.CurrentTime;
    }

    /// <summary>When the next cycle begins.</summary>
    public DateTime GetPredictedRefreshDate() =>
        TimeUtils.GetNextDatePastUtcMidnight(LastCycleResetTime, (long)(Definition?.MinutesPastMidnightServerTimeForRefresh ?? 0) * TimeUtils.MillisecondsPerMinute);

    public float GetSecondsUntilPredictedRefresh() => (float)(GetPredictedRefreshDate() - ServerTime.CurrentTime).TotalSeconds;

    public override void IngestUpdate(FreeGift record, UpdateOperations operation, bool reverse)
    {
        var before = (CycleIndex, CycleScore, LastCycleResetTime, LastClaimedGiftTime);
        CycleIndex = operation.Apply(reverse, CycleIndex, record.CycleIndex, record.CycleIndexIsSet);
        CycleScore = operation.Apply(reverse, CycleScore, record.CycleScore, record.CycleScoreIsSet);
        LastCycleResetTime = operation.Apply(reverse, LastCycleResetTime, record.LastCycleResetTime, record.LastCycleResetTimeIsSet);
        LastClaimedGiftTime = operation.Apply(reverse, LastClaimedGiftTime, record.LastClaimedGiftTime, record.LastClaimedGiftTimeIsSet);
        if (before != (CycleIndex, CycleScore, LastCycleResetTime, LastClaimedGiftTime))
        {
            QXEventDispatch.GenerateEvent(EventNames.FreeGiftsStateUpdated, Type);
        }
    }

    public override FreeGift ToRecord() => new()
    {
        Type = Type,
        CycleIndex = CycleIndex,
        CycleScore = CycleScore,
        LastCycleResetTime = LastCycleResetTime.ToUnixTime(),
        LastClaimedGiftTime = LastClaimedGiftTime.ToUnixTime(),
    };
}
