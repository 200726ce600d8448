using Corvane.Race.Simulation;

namespace Corvane.Race.PowerUps;

/// <summary>Whom a weapon that goes off ahead of its owner finds there.</summary>
public static class WeaponReach
{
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
