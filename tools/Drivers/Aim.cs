using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Engine;
using Tarvo.Enums;

/// <summary>Whom a weapon that is aimed ahead would reach if it were fired now, as a good player judges it.</summary>
internal static class Aim
{
    /// <summary>What flies straight on meets those who are no further away, in metres, and no further aside, in degrees.</summary>
    private const float StraightRange = 35, StraightAngle = 8;

    /// <summary>Whether whoever holds it does well to wait for somebody ahead.</summary>
    public static bool IsNeeded(Glimlet weapon) => weapon is Glimlet.ProjectileRocket or Glimlet.ProjectileHoming or Glimlet.ProjectileLaser;

    /// <summary>The rival whom the weapon would reach, or null.</summary>
    public static Character? FindTarget(Character owner, Glimlet weapon)
    {
        CharacterParameters.PowerupModifier tuning = owner.Params.GetPowerupModifiers(weapon);
        return weapon switch
        {
            Glimlet.ProjectileRocket => Ahead(StraightRange, StraightAngle),
            Glimlet.ProjectileLaser => Ahead(tuning.m_range, tuning.m_angle),
            Glimlet.ProjectileHoming => SeekerStrikeTarget.GetTargetCharacter(owner) is { } next && CatchesUpWith(owner, next) ? next : null,
            _ => null,
        };

        Character? Ahead(float range, float degrees) => WeaponReach.NearestInCone(owner, owner.Transform.Rotation, range, MathF.Cos(degrees * Maths.DegreesToRadians));
    }

    /// <summary>Whether a homing projectile comes as far as a racer in its life, if that one drives on as usual.</summary>
    private static bool CatchesUpWith(Character owner, Character racer)
    {
        CharacterParameters tuning = owner.Params;
        CharacterParameters.PowerupModifier homing = tuning.GetPowerupModifiers(Glimlet.ProjectileHoming);
        float topSpeed = tuning.PowerupProjectileHomingVelocity * homing.m_velocityModifier;
        float life = tuning.PowerupProjectileLifetimeDurationInMS * homing.m_durationModifier / 1000, gathering = tuning.PowerupProjectileHomingBlendDurationInMS / 1000f;
        float gained = (life * (topSpeed - racer.Params.TrackMaxSpeed)) - (gathering / 2 * (topSpeed - owner.CurrentSpeed));
        RaceWorldInformation road = RaceWorldInformation.Instance!;
        return road.GetCharacterDistanceFromEnd(owner.CharacterSessionIndex) - road.GetCharacterDistanceFromEnd(racer.CharacterSessionIndex) < gained;
    }
}
