using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>A weapon that flies, and touches whatever lies on its way, however fast it is.</summary>
public abstract class WeaponProjectile : Weapon
{
    private readonly bool m_isCollidable = true;

    public Vector3 PreviousPosition { get; private set; }

    public override TrackObjectTypes TrackObjectType => TrackObjectTypes.WeaponProjectile;

    public override string? LayerName => "WeaponDynamic";

    public override int DurationMS => (int)(Owner.Params.PowerupProjectileLifetimeDurationInMS * DurationModifier);

    /// <summary>The piece of track that it is on.</summary>
    public abstract RuntimeTrackPiece? GetCurrentPiece();

    /// <summary>Infinite also for what is spent or has flown past. The way along the road counts: round a hairpin a projectile flies away from its target for a while.</summary>
    public override float TimeUntilStrike(Character victim)
    {
        if (Target != victim || State == ProjectileState.Disperse || GetCurrentPiece() is not { } piece)
        {
            return float.PositiveInfinity;
        }
        float way = TrackPlayerProgress.Instance!.GetDistanceBetween(piece, Transform.Position, victim.TrackMovementController.CurrentTrackPiece, victim.CurrentPosition);
        float speed = GetVelocity();
        return speed <= 0 || way < 0 ? float.PositiveInfinity : way / speed;
    }

    protected override void LateUpdate()
    {
        base.LateUpdate();
        PreviousPosition = Transform.Position;
    }

    protected override void Enter_Tracking()
    {
        base.Enter_Tracking();
        PreviousPosition = Transform.Position;
        if (Owner.IsOpponent)
        {
            HazardWarnings.AddTarget(Transform, Type);
        }
    }

    protected override void Exit_Tracking()
    {
        base.Exit_Tracking();
        HazardWarnings.RemoveTarget(Transform);
    }

    protected override void Update_Tracking(float dt)
    {
        base.Update_Tracking(dt);
        if (m_isCollidable)
        {
            Sweep(PreviousPosition, Transform.Position, CharacterDefaultParameters.Instance!.ColliderSphereRadius);
        }
    }
}
