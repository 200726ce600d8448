using Corvane.Meta.Economy;
using Corvane.Meta.Roster;

namespace Corvane.Ui.Feedback;

/// <summary>Counts the power-ups that the player can make better now, and the drivers whose next rank is ready.</summary>
public sealed class UpgradeNotificationBadge : NotificationBadge
{
    private readonly bool m_countsDrivers = true;
    private readonly bool m_countsPowerUps = true;

    protected override int GetNotificationCount() => (m_countsDrivers ? CharactersManager.CountUpgradeableCharacters() : 0) + (m_countsPowerUps ? CountPowerUps() : 0);

    private static int CountPowerUps() =>
        GlimletManager.GlimletIDs.Count(one => GlimletManager.GetGlimletState(one).IsUpgradable && ResourceManager.CanAfford(GlimletManager.GetUpgradeCost(one)));
}
