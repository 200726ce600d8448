using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Leaderboards;

/// <summary>The board that the page of boards opens on.</summary>
public sealed class LeaderboardsPageParameters(LeaderboardIdentifier board) : GuiPageParameters
{
    public LeaderboardIdentifier Board => board;
}
