using Corvane.Meta.Roster;

namespace Corvane.Ui.Feedback;

/// <summary>Counts the power-ups that have the cards for their next level, and the drivers whose next rank is ready.</summary>
public sealed class LocalNotificationBadge : NotificationBadge
{
    private readonly bool m_countsDrivers = true;
    private readonly bool m_countsPowerUps = true;

    protected override int GetNotificationCount() => (m_countsDrivers ? CharactersManager.CountUpgradeableCharacters() : 0) + (m_countsPowerUps ? GlimletManager.CountUpgradeableGlimlets() : 0);
}
