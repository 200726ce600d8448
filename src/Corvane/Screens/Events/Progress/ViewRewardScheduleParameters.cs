using Corvane.Data.Rewards;
using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>A step of a live event and what it brings.</summary>
/// <param name="rewardScheduleDef">The step.</param>
/// <param name="reward">What it brings this player.</param>
/// <param name="unit">What is counted; 0 to leave it out.</param>
/// <param name="isClaimed">Whether the player has taken what it brings; null before the step is reached.</param>
public sealed class ViewRewardScheduleParameters(RewardScheduleDefinition rewardScheduleDef, StoreBundles reward, Strings unit = 0, bool? isClaimed = null) : ViewParameters
{
    public RewardScheduleDefinition RewardScheduleDef => rewardScheduleDef;

    public StoreBundles Reward => reward;

    public Strings Unit => unit;

    public bool? IsClaimed => isClaimed;
}
