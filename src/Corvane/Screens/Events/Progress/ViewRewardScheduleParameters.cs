using Corvane.Data.Rewards;

namespace Corvane.Screens.Events;

/// <summary>A step of a live event and what it brings.</summary>
public sealed class ViewRewardScheduleParameters(RewardScheduleDefinition rewardScheduleDef) : ViewParameters
{
    public RewardScheduleDefinition RewardScheduleDef => rewardScheduleDef;
}
