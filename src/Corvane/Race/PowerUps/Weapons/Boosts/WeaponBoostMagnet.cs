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
        Owner.SetMagnetMode(true, HitRangeSqr, MagnetComponent.MagneticObject.All);
        QXEventDispatch.RegisterInterest("OnCharacterPowerupCollectPending", this);
        QXEventDispatch.RegisterInterest("OnCharacterWeaponMagnetPending", this);
    }

    protected override void Exit_Tracking()
    {
        base.Exit_Tracking();
        StopMagnet();
    }

    protected override void Update_Disperse(float dt)
    {
        base.Update_Disperse(dt);
        AlignToOwner(0);
    }

    protected override void OnDisable()
    {
        if (State == ProjectileState.Tracking && IsAlive(Owner))
        {
            StopMagnet();
        }
        base.OnDisable();
    }

    private void StopMagnet()
    {
        Owner.SetMagnetMode(false, 0, MagnetComponent.MagneticObject.All);
        QXEventDispatch.UnregisterInterest("OnCharacterPowerupCollectPending", this);
        QXEventDispatch.UnregisterInterest("OnCharacterWeaponMagnetPending", this);
    }

    private void Event_OnCharacterPowerupCollectPending(Character character)
    {
        if (character == Owner)
        {
            ForceDisperse();
            Count(null);
        }
    }

    private void Event_OnCharacterWeaponMagnetPending(Character character, Glimlet powerup)
    {
        if (character == Owner)
        {
            ForceDisperse();
            Count(powerup.GetString());
        }
    }

    private void Count(string? powerup)
    {
        if (SessionManager.CurrentSession is { } session && session.PlayerIndex == Owner.CharacterSessionIndex)
        {
            session.CurrentRunData.IncreaseRunStat(SuckedStat, powerup);
        }
    }
}
