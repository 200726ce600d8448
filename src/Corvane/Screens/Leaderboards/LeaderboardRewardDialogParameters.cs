using Corvane.Meta.Leaderboards;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Leaderboards;

/// <summary>The reward that waits, and its board.</summary>
public sealed class LeaderboardRewardDialogParameters(LeaderboardIdentifier board, LeaderboardRewardData reward) : GuiPageParameters
{
    public LeaderboardIdentifier Board => board;

    public LeaderboardRewardData Reward => reward;
}
