using Corvane.Meta.Economy;
using Corvane.Meta.Roster;

namespace Corvane.Ui.Feedback;

/// <summary>Counts the power-ups that the player can make better now, and the drivers whose next rank is ready.</summary>
public sealed class UpgradeNotificationBadge : NotificationBadge
{
    protected override int GetNotificationCount() =>
        GlimletManager.GlimletIDs.Count(one => GlimletManager.GetGlimletState(one).IsUpgradable && ResourceManager.CanAfford(GlimletManager.GetUpgradeCost(one)))
        + CharactersManager.CountUpgradeableCharacters();
}
