/*
 * Makes the owner invincible on entering tracking, for the boost's time plus an offset, and keeps
 * the weapon aligned to its owner during dispersal as well.
 */
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>Nothing harms the owner, and what it touches is hit.</summary>
public class WeaponBoostInvincibility : WeaponBoost
{
    /// <summary>
    /// The base is not called, so a hit on the owner does not end the boost.
    /// </summary>
    protected override void Event_CharacterHit(int playerIndex, Glimlet glimletType, ObstacleCollision.Density density)
    {
    }

    protected override void Enter_Tracking()
    {
        base.Enter_Tracking();
        Owner.Invincibility.Trigger(InvincibilityDurationInSecs, false, false);
    }

    protected override void Update_Disperse(float dt)
    {
        base.Update_Disperse(dt);
        AlignToOwner(0);
    }
}
