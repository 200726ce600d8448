using Corvane.Race.Simulation;

namespace Corvane.Race.PowerUps;

/// <summary>Leaves a harmful trail behind the owner, which outlasts the boost.</summary>
public sealed class WeaponBoostTrail : WeaponBoost
{
    private readonly ColliderTrailProvider? m_trailProvider;
    private float m_trailLifetime;
    private float m_disperseTime;

    protected override float DisperseTime => m_disperseTime;

    protected override void OnDrop()
    {
        base.OnDrop();
        (m_trailLifetime, m_disperseTime) = (LevelModifier, Math.Max(LevelModifier, DisperseAfterSeconds));
    }

    protected override void Enter_Tracking()
    {
        base.Enter_Tracking();
        m_trailProvider.OrNull()?.Begin(Owner, m_trailLifetime, racer => TryHitCharacter(racer));
    }

    protected override void Enter_Disperse()
    {
        base.Enter_Disperse();
        m_trailProvider.OrNull()?.Detach();
    }
}
