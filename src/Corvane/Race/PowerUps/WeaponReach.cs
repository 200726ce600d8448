using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>Whom a weapon that is aimed ahead would go for if it were fired now.</summary>
public static class WeaponReach
{
    /// <summary>What flies straight on meets those who are no further away, in metres, and no further aside, in degrees.</summary>
    private const float StraightRange = 35, StraightAngle = 8;

    /// <summary>Whether whoever holds it does well to wait for somebody ahead.</summary>
    public static bool IsAimed(Glimlet weapon) => weapon is Glimlet.ProjectileRocket or Glimlet.ProjectileHoming or Glimlet.ProjectileLaser;

    /// <summary>The rival whom the weapon would go for, or null.</summary>
    public static Character? FindTarget(Character owner, Glimlet weapon)
    {
        switch (weapon)
        {
            case Glimlet.ProjectileRocket:
                return NearestInCone(owner, owner.Transform.Rotation, StraightRange, MathF.Cos(StraightAngle * Maths.DegreesToRadians));
            case Glimlet.ProjectileLaser:
                CharacterParameters.PowerupModifier laser = owner.Params.GetPowerupModifiers(weapon);
                return NearestInCone(owner, owner.Transform.Rotation, laser.m_range, MathF.Cos(laser.m_angle * Maths.DegreesToRadians));
            case Glimlet.ProjectileHoming:
                return SeekerStrikeTarget.GetTargetCharacter(owner);
            default:
                return null;
        }
    }

    /// <summary>The nearest rival within a range of the owner and a cone before it, or null.</summary>
    public static Character? NearestInCone(Character owner, Quaternion heading, float range, float cosine)
    {
        (Character? nearest, float best) = (null, range * range);
        IReadOnlyList<Character> racers = RaceScene.Racers.Characters;
        for (int i = 0; i < racers.Count; i++)
        {
            float distanceSqr = Vector3.DistanceSquared(racers[i].CurrentPosition, owner.Transform.Position);
            if (distanceSqr < best && racers[i].IsOpponentTo(owner) && IsInCone(owner, heading, racers[i], cosine))
            {
                (nearest, best) = (racers[i], distanceSqr);
            }
        }
        return nearest;
    }

    public static bool IsInCone(Character owner, Quaternion heading, Character racer, float cosine) =>
        Vector3.Dot(Vector3.Transform(Vector3.UnitZ, heading), Maths.Normalise(racer.CurrentPosition - owner.Transform.Position)) > cosine;
}
