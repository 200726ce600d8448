/*
 * Adds a collider trail to the boost and hits the racers that the trail reports. The trail is tied
 * to the owner when tracking starts and let go when dispersal starts, but stays active through
 * both states. Dispersal is therefore stretched to at least the trail's lifetime.
 */
using Corvane.Race.Simulation;

namespace Corvane.Race.PowerUps;

/// <summary>Leaves a harmful trail behind the owner, which outlasts the boost.</summary>
public sealed class WeaponBoostTrail : WeaponBoost
{
    private readonly ColliderTrailProvider? m_trailProvider;
    private float m_trailLifetime;
    private float m_disperseTime;

    protected override float DisperseTime => m_disperseTime;

    protected override void OnEnable()
    {
        base.OnEnable();
        if (m_trailProvider != null)
        {
            // Both callbacks read the weapon's fields when asked, so they follow the present state
            // and the lifetime set by the latest drop.
            m_trailProvider.GetTrailValidToBeActive = _ => State is ProjectileState.Tracking or ProjectileState.Disperse;
            m_trailProvider.GetTrailLifetime = _ => m_trailLifetime;
            m_trailProvider.OnCharacterInTrail += OnCharacterInTrail;
        }
    }

    protected override void OnDisable()
    {
        if (m_trailProvider != null)
        {
            // Pairs with OnEnable; without it a weapon enabled again would be subscribed twice and
            // handle each report twice.
            m_trailProvider.OnCharacterInTrail -= OnCharacterInTrail;
        }
        base.OnDisable();
    }

    /// <summary>
    /// The level modifier is the trail's life in seconds. Dispersal takes the longer of the two
    /// times: a life of 5 with DisperseAfterSeconds of 2 gives 5.
    /// </summary>
    protected override void OnDrop()
    {
        base.OnDrop();
        (m_trailLifetime, m_disperseTime) = (LevelModifier, Math.Max(LevelModifier, DisperseAfterSeconds));
    }

    protected override void Enter_Tracking()
    {
        base.Enter_Tracking();
        m_trailProvider.OrNull()?.Initialise(Owner);
    }

    protected override void Enter_Disperse()
    {
        base.Enter_Disperse();
        if (m_trailProvider != null)
        {
            m_trailProvider.AttachedToOwner = false;
        }
    }

    protected override void SetAlpha(float alpha)
    {
        base.SetAlpha(alpha);
        // Fades the trail with the weapon, but just when it is drawn by a BandRenderer.
        if (m_trailProvider.OrNull()?.TrailRenderer is BandRenderer band)
        {
            band.Colour = band.Colour.WithAlpha(alpha);
        }
    }

    private void OnCharacterInTrail(Character character, Character owner, bool isStart) => TryHitCharacter(character);
}
