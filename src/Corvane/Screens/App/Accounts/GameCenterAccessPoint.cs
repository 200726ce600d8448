using Corvane.Screens.Profile;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Leads from the player's account to what belongs to it. On a desktop these are pages of the game.</summary>
public static class GameCenterAccessPoint
{
    /// <summary>Shows how the player stands against others.</summary>
    public static void ShowGameCenter() => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.leaderboards_page);

    public static void ShowAchievements() => OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.player_profile, new PlayerProfileOverlayParameters { BeginsWithAchievements = true });
}
