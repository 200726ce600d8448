using Tarvo.Enums;

namespace Corvane.Data.Rewards;

/// <summary>Gifts that come again and again.</summary>
public sealed class FreeGiftsDefinition(ClientDataApi.FreeGiftsDefinition record) : DataDefinition<FreeGiftType, FreeGiftsDefinition>
{
    public FreeGiftType FreeGift => record.FreeGift;

    /// <summary>The gifts in the order in which they are shown.</summary>
    public IReadOnlyList<RewardScheduleDefinition> RewardCycle { get; } = [.. RewardScheduleDefinition.Get(record.RewardSchedule).OrderBy(step => step.VisualSortOrder)];

    public int NumberOfGiftsPerCycle => record.RewardsPerCycle;

    public int ClaimCooldownMinutes => record.ClaimCooldownInMinutes;

    /// <summary>When a new cycle begins each day, by the server's clock.</summary>
    public int MinutesPastMidnightServerTimeForRefresh => record.DailyResetTimeInMinutes;

    public bool Enabled => record.Enabled;
}
