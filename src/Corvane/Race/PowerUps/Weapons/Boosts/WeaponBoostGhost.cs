namespace Corvane.Race.PowerUps;

/// <summary>The owner passes through what lies on the road, and takes the power-ups of the rivals beside whom it appears again.</summary>
public sealed class WeaponBoostGhost : WeaponBoostInvincibility
{
    private const string PassedLayer = "Placeables";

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
}
