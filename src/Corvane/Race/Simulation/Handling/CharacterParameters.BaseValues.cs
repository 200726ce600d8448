using Corvane.Meta.Roster;
using static Tarvo.Enums.GlimletBaseValueType;

namespace Corvane.Race.Simulation;

/// <summary>What all power-ups of all racers have in common, as designers tuned it.</summary>
public sealed partial class CharacterParameters
{
    /// <summary>Seconds until an item box that this racer took is back.</summary>
    public float PowerupCollectRespawnDelay => Value(m_character.IsFriendly ? CollectLocalRespawnDelay : CollectNetworkRespawnDelay);

    public float PowerupObscureScreenDurationInSecs => Value(DurationObscureScreen);

    public float PowerupLightningStrikeDelayInSecs => Value(LightningStrikeDelay);

    public int PowerupProjectileBlendDurationInMS => (int)Value(ProjectileBlendDurationInMS);

    public int PowerupProjectileChargeDurationInMS => (int)Value(ProjectileChargeDurationInMS);

    public int PowerupProjectileLifetimeDurationInMS => (int)Value(ProjectileLifetimeDurationInMS);

    public float PowerupProjectileRocketAdditionalVelocity => Value(ProjectileRocketAdditionalVelocity);

    public float PowerupProjectileHomingVelocity => Value(ProjectileHomingVelocity);

    public int PowerupProjectileHomingBlendDurationInMS => (int)Value(ProjectileHomingBlendDurationInMS);

    public float PowerupProjectileHomingTargetMinDistance => Value(ProjectileHomingTargetMinDistance);

    public float PowerupProjectileBombAdditionalVelocity => Value(ProjectileBombAdditionalVelocity);

    public float PowerupProjectileBombArcHeight => Value(ProjectileBombArcHeight);

    public float PowerupProjectileBombColliderActiveDelay => Value(ProjectileBombColliderActiveDelay);

    public float PowerupProjectileBombExplosionRadius => Value(ProjectileBombExplosionRadius);

    public float PowerupProjectileBombLandDetonateTimeInSecs => Value(ProjectileBombLandDetonateTime);

    public float PowerupProjectileBombLandBounceTimeInSecs => Value(ProjectileBombLandBounceTime);

    public float PowerupProjectileBombLandBounceArcHeightMultiplier => Value(ProjectileBombLandBounceArcHeightMultiplier);

    public float PowerupProjectileBombLandBounceVelocityMultiplier => Value(ProjectileBombLandBounceVelocityMultiplier);

    public int PowerupProjectileBombLandBounceCount => (int)Value(ProjectileBombLandBounceCount);

    public float PowerupProjectileQuakeArcHeight => Value(ProjectileQuakeArcHeight);

    public float PowerupProjectileQuakeAdditionalVelocity => Value(ProjectileQuakeAdditionalVelocity);

    public float PowerupProjectileQuakeBaseLevelModifer => Value(ProjectileQuakeBaseLevelModifier);

    public int PowerupProjectileQuakeObstacleLifetimeInMS => TimeUtils.DeltaSecondsToMilliseconds(Value(ProjectileQuakeObstacleLifetime));

    public float PowerupProjectileDrillOversteerMultiplier => Value(ProjectileDrillOversteerMultiplier);

    public float PowerupBoostBaseVelocity => Value(VelocityBoost);

    public int PowerupBoostDurationInMS => TimeUtils.DeltaSecondsToMilliseconds(Value(BoostDurationInSecs));

    public int PowerupShieldDurationInMS => TimeUtils.DeltaSecondsToMilliseconds(Value(ShieldDurationInSecs));

    public float PowerupMagnetTimeToReachCharacter => Value(MagnetTimeToReachCharacter);

    public float PowerupMagnetTimeToCircleCharacter => Value(MagnetTimeToCircleCharacter);

    public int PowerupPlaceableLifetimeDurationInMS => (int)Value(PlaceableLifetimeDurationInMS);

    public int PowerupLaserDurationInMS => TimeUtils.DeltaSecondsToMilliseconds(Value(LaserDurationInSecs));

    public int PowerupInvincibilityDurationOffsetInMS => TimeUtils.DeltaSecondsToMilliseconds(Value(InvincibilityDurationOffsetSec));

    private static float Value(Tarvo.Enums.GlimletBaseValueType type) => GlimletManager.QueryBaseParameterFloat(type);
}
