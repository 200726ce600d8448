using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Warns the player of what flies after the own racer.</summary>
public sealed class HUDWarnings : Component
{
    private readonly TrackCharacter m_characterTracking = null!;
    private readonly LockOnWarning m_lockOnWarning = null!;

    protected override void OnEnable()
    {
        m_characterTracking.SetTarget(null);
        QXEventDispatch.RegisterInterest(EventNames.CharacterLoadingComplete, this);
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_CharacterLoadingComplete()
    {
        if (RaceScene.Player is { } player)
        {
            player.OnWeaponTargeted += OnWeaponTargeted;
        }
    }

    private void OnWeaponTargeted(Weapon projectile, bool added)
    {
        if (added)
        {
            m_lockOnWarning.AddLockOnProjectile(projectile);
            m_characterTracking.SetTarget(projectile.Target!.Transform);
        }
        else if (m_lockOnWarning.RemoveLockOnProjectile(projectile))
        {
            m_characterTracking.SetTarget(null);
        }
    }
}
