/*
 * Places the child meshes as spikes in a turning ring around the owner, growing it while tracking
 * and widening and shrinking it away in dispersal. PlaceSpikes does both, with different curves,
 * and asks Strike about rivals only while tracking. The ring's own turning clock, m_trackingTime,
 * stands still while any spike strikes. The weapon's path is swept separately, after the ring has
 * been moved to the owner.
 */
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>A ring of spikes circles the owner; a spike with a rival close before it strikes out.</summary>
public sealed class WeaponProjectileSpikes : WeaponBoost
{
    /// <summary>The weight of a spike's other form when it does not strike.</summary>
    private const float DrawnBack = 100;

    private readonly float m_trackingHeightOffset = 0.6f;
    private readonly AnimationCurve m_trackingRadiusCurve = AnimationCurve.EaseInOut(0, 0.3f, 3, 1);
    private readonly AnimationCurve m_trackingScaleCurve = AnimationCurve.EaseInOut(0, 0, 3, 1);
    private readonly float m_trackingRotationVelocity = 90;
    private readonly float m_collisionRadius = 2;
    private readonly AnimationCurve m_disperseRadiusCurve = AnimationCurve.EaseInOut(0, 1, 5, 2);
    private readonly AnimationCurve m_disperseScaleCurve = AnimationCurve.EaseInOut(0, 1, 5, 0);
    /// <summary>
    /// Serves twice: as the time in which a spike goes fully out or back, and as the unit in which
    /// the radius and scale curves are read.
    /// </summary>
    private readonly float m_attackStateTime = 0.1f;
    /// <summary>
    /// A dot product of 0.9 allows about 26 degrees to either side of the spike's outward
    /// direction.
    /// </summary>
    private readonly float m_attackDirectionDotCharacterMin = 0.9f;
    private readonly List<SkinnedMeshRenderer> m_trackingMeshes = [];
    private Vector3 m_previousPosition;
    private float m_trackingTime;
    private float m_radius;
    private float m_targetDistanceSqr;

    protected override void Enter_Tracking()
    {
        base.Enter_Tracking();
        (m_trackingTime, m_previousPosition) = (0, Transform.Position);
        GetComponentsInChildren(includeInactive: true, m_trackingMeshes);
        m_trackingMeshes.ForEach(static spike => spike.SetBlendShapeWeight(0, DrawnBack));
        // The modifier's range is the ring's full radius here, and squared in OnDrop it is also
        // the range of the base class's own check. The level modifier is how far a spike looks for
        // a target, kept squared: 4 becomes 16.
        CharacterParameters.PowerupModifier modifier = Owner.Params.GetPowerupModifiers(Type);
        (m_radius, m_targetDistanceSqr) = (modifier.m_range, modifier.m_levelModifier * modifier.m_levelModifier);
    }

    protected override void Update_Tracking(float dt)
    {
        base.Update_Tracking(dt);
        PlaceSpikes(m_trackingRadiusCurve, m_trackingScaleCurve, strikes: true, dt);
        // PlaceSpikes has just moved the weapon, so this covers the way from the last frame's
        // place to the present one.
        Sweep(m_previousPosition, Transform.Position, m_collisionRadius);
        m_previousPosition = Transform.Position;
    }

    protected override void Update_Disperse(float dt)
    {
        base.Update_Disperse(dt);
        // Without strikes the spikes hit nobody and keep the form they had when tracking ended.
        PlaceSpikes(m_disperseRadiusCurve, m_disperseScaleCurve, strikes: false, dt);
    }

    /// <summary>The ring breaks what it touches and goes on.</summary>
    protected override void OnContact_Obstacle(ObstacleCollision obstacle, long collisionTimeMilliseconds, bool shouldDisperse) =>
        base.OnContact_Obstacle(obstacle, collisionTimeMilliseconds, shouldDisperse: false);

    private void PlaceSpikes(AnimationCurve radiusCurve, AnimationCurve scaleCurve, bool strikes, float dt)
    {
        // Curve time is the state time divided by 0.1, so the tracking curves, whose last key is
        // at 3, are full after 0.3, and the dispersal curves, which end at 5, after 0.5.
        float time = StateTime / m_attackStateTime, radius = m_radius * radiusCurve.Evaluate(time), scale = scaleCurve.Evaluate(time);
        Transform.SetPositionAndRotation(Owner.CurrentPosition, Owner.TrackMovementController.SplineRotation);
        bool anyStrikes = false;
        for (int i = 0; i < m_trackingMeshes.Count; i++)
        {
            SkinnedMeshRenderer spike = m_trackingMeshes[i];
            // Spikes are spread evenly and turned by the clock: of four, the second stands 90
            // degrees on from the first, and at 90 degrees a second a full turn takes 4 seconds.
            float angle = (MathF.Tau * i / m_trackingMeshes.Count) + (m_trackingRotationVelocity * Maths.DegreesToRadians * m_trackingTime);
            Vector3 way = new(MathF.Cos(angle), 0, MathF.Sin(angle)), place = Transform.TransformPoint(way * radius);
            if (strikes)
            {
                // Dividing by the radius gives the outward direction a length of 1, which the dot
                // test needs. The check for a radius above 0 keeps that division valid.
                bool active = radius > 0 && Strike(place, (place - Owner.CurrentPosition) / radius);
                anyStrikes |= active;
                // Weight 0 is the striking form and 100 the drawn-back one. The step is 100 * dt /
                // 0.1, so a frame of 0.02 s moves the weight by 20.
                spike.SetBlendShapeWeight(0, Maths.MoveTowards(spike.GetBlendShapeWeight(0), active ? 0 : DrawnBack, DrawnBack * dt / m_attackStateTime));
            }
            // The height offset is applied to the mesh alone; the point given to Strike lies
            // without it.
            spike.Transform.LocalPosition = (way * radius) + new Vector3(0, m_trackingHeightOffset, 0);
            spike.Transform.LocalRotation = Maths.LookRotation(way);
            spike.Transform.LocalScale = new Vector3(scale);
        }
        m_trackingTime += anyStrikes ? 0 : dt;
    }

    /// <summary>Hits rivals at the spike; true when one lies close before it.</summary>
    private bool Strike(Vector3 spike, Vector3 outwards)
    {
        IReadOnlyList<Character> racers = RaceScene.Racers.Characters;
        for (int i = 0; i < racers.Count; i++)
        {
            Character racer = racers[i];
            if (!racer.IsOpponentTo(Owner))
            {
                continue;
            }
            Vector3 way = racer.CurrentPosition - spike;
            float distanceSqr = way.LengthSquared();
            if (distanceSqr < m_collisionRadius * m_collisionRadius)
            {
                // The ring must outlive its hits, so a hit does not disperse it.
                TryHitCharacter(racer, disperseOnHit: false);
            }
            if (distanceSqr < m_targetDistanceSqr && Vector3.Dot(Maths.Normalise(way), outwards) > m_attackDirectionDotCharacterMin)
            {
                return true;
            }
        }
        return false;
    }
}
