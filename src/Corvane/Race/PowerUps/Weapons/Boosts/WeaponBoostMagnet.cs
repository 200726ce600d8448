/*
 * Switches the owner's magnet mode on for the tracking state and off again when that state ends or
 * the weapon is disabled in it. Two events tell that a power-up or a rival's weapon is on its way
 * to a racer. If that racer is the owner and the weapon still tracks, the weapon disperses and the
 * catch is counted for the local player.
 */
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>Pulls rings, boxes and the weapons of rivals to the owner, until the first power-up has come in.</summary>
public sealed class WeaponBoostMagnet : WeaponBoost
{
    private const string SuckedStat = "PowerupSuckedWithVortex";

    protected override void Enter_Tracking()
    {
        base.Enter_Tracking();
        // The magnet takes the squared range that OnDrop worked out.
        Owner.SetMagnetMode(true, HitRangeSqr, MagnetComponent.MagneticObject.All);
    }

    protected override void Exit_Tracking()
    {
        base.Exit_Tracking();
        StopMagnet();
    }

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest(EventNames.OnCharacterPowerupCollectPending, this);
        QXEventDispatch.RegisterInterest(EventNames.OnCharacterWeaponMagnetPending, this);
    }

    protected override void OnDestroy()
    {
        // This also drops the CharacterHit interest that the base class registered.
        QXEventDispatch.UnregisterAllInterests(this);
        base.OnDestroy();
    }

    protected override void Update_Disperse(float dt)
    {
        base.Update_Disperse(dt);
        AlignToOwner(0);
    }

    protected override void OnDisable()
    {
        // A weapon disabled in mid-tracking would otherwise leave its owner magnetic. State and
        // Owner are read before the base method runs, and the owner may already be gone.
        if (State == ProjectileState.Tracking && IsAlive(Owner))
        {
            StopMagnet();
        }
        base.OnDisable();
    }

    private void StopMagnet() => Owner.SetMagnetMode(false, 0, MagnetComponent.MagneticObject.All);

    /// <summary>Whether this weapon draws things to a racer now.</summary>
    private bool PullsFor(Character character) => IsActiveAndEnabled && State == ProjectileState.Tracking && character == Owner;

    private void Event_OnCharacterPowerupCollectPending(Character character)
    {
        if (PullsFor(character))
        {
            ForceDisperse();
            // This event carries no power-up type, so the stat is raised without a name.
            Count(null);
        }
    }

    private void Event_OnCharacterWeaponMagnetPending(Character character, Glimlet powerup)
    {
        if (PullsFor(character))
        {
            ForceDisperse();
            Count(powerup.GetString());
        }
    }

    private void Count(string? powerup)
    {
        if (Owner.IsLocalPlayer)
        {
            RaceScene.Session.CurrentRunData.IncreaseRunStat(SuckedStat, powerup);
        }
    }
}
