using Corvane.Meta.Leaderboards;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Leaderboards;

/// <summary>Lists what the places of a board bring, as far as there is room.</summary>
public sealed class ViewLeaderboardRewardsInfo : Component
{
    private readonly ViewLeaderboardReward[] m_rewardInfoEntries = [];

    /// <summary>Shows the present round's rewards; nothing as long as the server has not told them.</summary>
    /// <returns>The reward for the player's own place, or the best one as long as that has none; null when there are no rewards.</returns>
    public LeaderboardRewardParameters? Show(LeaderboardProvider boards, LeaderboardIdentifier board)
    {
        long rank = boards.TryGetStanding(board, out Platform.Leaderboards.LeaderboardStanding? standing) ? standing.Own?.Rank ?? 0 : 0;
        AppleLeaderboardRewardInfo[] rewards = boards.TryGetMetadata(board, out AppleLeaderboardGetMetadataResult? metadata) ? [.. (metadata.Rewards ?? []).OfType<AppleLeaderboardRewardInfo>()] : [];
        LeaderboardRewardParameters[] shown = [.. rewards.Select(reward => new LeaderboardRewardParameters(reward, rank))];
        for (int i = 0; i < m_rewardInfoEntries.Length; i++)
        {
            m_rewardInfoEntries[i].SetActive(i < shown.Length);
            if (i < shown.Length)
            {
                m_rewardInfoEntries[i].Refresh(shown[i]);
            }
        }
        return Array.Find(shown, reward => reward.IsOwn) ?? shown.FirstOrDefault();
    }
}
