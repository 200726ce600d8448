/*
 * Shrinks or hides the owner, makes it invincible and sweeps a drill head along the road before
 * it. Each tracking frame aligns the weapon first and then sweeps from the last head position to
 * the new one, so that fast movement leaves no gaps. Dispersal scales the owner up again.
 */
using Corvane.Race.Presentation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>The owner turns into a drill that throws rivals aside and breaks what stands in its way.</summary>
public sealed class WeaponProjectileDrill : WeaponBoost
{
    /// <summary>The drill's head is so far before its owner, and so wide.</summary>
    private const float HeadDistance = 1.4f;
    private const float HeadRadius = 1.4f;

    private Vector3 m_previousHead;

    private Vector3 Head => Transform.Position + (Transform.Forward * HeadDistance);

    public override string LayerName => "WeaponDynamic";

    protected override void Event_CharacterHit(int playerIndex, Glimlet glimletType, ObstacleCollision.Density density)
    {
    }

    protected override void Enter_Tracking()
    {
        // If the shrinking cannot be played, the owner is hidden instead. This must be settled
        // before the base method, which passes the flag to StartBoost.
        HideOwnerOnActivation = !Owner.CharacterScaler.Play(CharacterScaler.Type.ScaleDown);
        base.Enter_Tracking();
        Owner.Invincibility.Trigger(InvincibilityDurationInSecs, false, false);
        // The first sweep starts at the weapon itself, so it also covers the stretch up to the
        // head.
        m_previousHead = Transform.Position;
    }

    protected override void Update_Tracking(float dt)
    {
        base.Update_Tracking(dt);
        AlignToOwner(Owner.Params.PowerupProjectileDrillOversteerMultiplier);
        Sweep(m_previousHead, Head, HeadRadius);
        m_previousHead = Head;
    }

    protected override void Enter_Disperse()
    {
        Owner.CharacterScaler.Play(CharacterScaler.Type.ScaleUp);
        base.Enter_Disperse();
    }

    protected override void Update_Disperse(float dt)
    {
        base.Update_Disperse(dt);
        AlignToOwner(0);
    }
}
