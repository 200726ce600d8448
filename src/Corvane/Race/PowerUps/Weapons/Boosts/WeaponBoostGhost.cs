using Corvane.Race.Simulation;

namespace Corvane.Race.PowerUps;

/// <summary>
/// The owner passes through what lies on the road, makes ghosts of the rivals near it, and takes the power-ups of those beside whom it
/// appears again.
/// </summary>
public sealed class WeaponBoostGhost : WeaponBoostInvincibility
{
    private const string PassedLayer = "Placeables";

    /// <summary>Nobody is hit. A rival stays a ghost for as long as any ghost is near it.</summary>
    protected override void Reach(Character rival, bool isInRange) => rival.TriggerPowerupInRange(Type, IsHaunted(rival));

    protected override void OnHitOpponents(List<int> characterIds) => Owner.StealPowerup(characterIds);

    protected override void Enter_Tracking()
    {
        base.Enter_Tracking();
        Owner.AddIgnoredLayerCollision(Layers.Find(PassedLayer));
    }

    protected override void Enter_Disperse()
    {
        base.Enter_Disperse();
        Owner.RemoveIgnoredLayerCollision(Layers.Find(PassedLayer));
    }

    private static bool IsHaunted(Character racer) => RaceScene.Racers.Characters.Find(racer, static (other, racer) =>
        other.IsOpponentTo(racer) && other.Params.ActiveWeapons.Find(racer, static (weapon, racer) => weapon is WeaponBoostGhost ghost && ghost.Haunts(racer)) is not null) is not null;

    /// <summary>Whoever is through the finish leaves those alone who still race.</summary>
    private bool Haunts(Character rival) =>
        State == ProjectileState.Tracking && !Owner.IsFinished && Vector3.DistanceSquared(rival.Transform.Position, Owner.Transform.Position) < HitRangeSqr;
}
