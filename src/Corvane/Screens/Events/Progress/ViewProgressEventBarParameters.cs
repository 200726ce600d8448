using Corvane.Data.Rewards;

namespace Corvane.Screens.Events;

/// <summary>How far a live event has come, and what waits along its way.</summary>
public sealed class ViewProgressEventBarParameters(int currentScore, IEnumerable<RewardScheduleDefinition> rewardScheduleDefinitions, int numberOfRewardsToClaim) : ViewParameters
{
    public int CurrentScore => currentScore;

    /// <summary>The steps, lowest first.</summary>
    public IReadOnlyList<RewardScheduleDefinition> RewardScheduleDefinitions { get; } = [.. rewardScheduleDefinitions.OrderBy(step => step.Requirement)];

    public int NumberOfRewardsToClaim => numberOfRewardsToClaim;
}
