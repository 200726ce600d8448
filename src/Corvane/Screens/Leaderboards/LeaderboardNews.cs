using Corvane.Meta.Leaderboards;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Leaderboards;

/// <summary>Tells over the home page what the last week on a board has brought.</summary>
public static class LeaderboardNews
{
    /// <summary>The rounds of which the player was told since the game began. Their rewards wait on the pages.</summary>
    private static readonly HashSet<int> s_told = [];

    public static bool TryShowReward(Action? callback)
    {
        LeaderboardProvider? boards = ProcessManager.GetSystemSafe<LeaderboardProvider>();
        foreach (LeaderboardIdentifier board in (LeaderboardIdentifier[])[LeaderboardIdentifier.TimeTrial, LeaderboardIdentifier.RunWins])
        {
            if (boards?.GetReward(board) is { } reward && s_told.Add(reward.Round.UniqueID))
            {
                DialogSystem.Instance.EnqueuePage(DialogPageIdentifier.leaderboard_reward, new LeaderboardRewardDialogParameters(board, reward));
                callback?.Invoke();
                return true;
            }
        }
        return false;
    }
}
