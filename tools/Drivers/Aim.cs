using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;

/// <summary>Whom a weapon that is aimed ahead would reach if it were fired now, as a good player judges it: the game marks the next one ahead for a homing one, however far that is.</summary>
internal static class Aim
{
    /// <summary>The rival whom the weapon would reach, or null.</summary>
    public static Character? FindTarget(Character owner, Glimlet weapon) =>
        WeaponReach.FindTarget(owner, weapon) is { } rival && (weapon != Glimlet.ProjectileHoming || CatchesUpWith(owner, rival)) ? rival : null;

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
