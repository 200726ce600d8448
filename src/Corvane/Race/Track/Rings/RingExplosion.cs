/*
 * Bursts come from a pool that Start builds, so TriggerRingLoss needs Start to have run. Each loss
 * restarts one Explosion, which Scatter fills with rings and their velocities; Update then moves
 * it under gravity until its time is up. These rings belong to no RingStreak, so no racer can take
 * them: they are only handed to the TrackRingManager to be shown.
 */
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>Scatters the rings that a racer loses. So many bursts fly at once; one more takes the place of the oldest.</summary>
public sealed class RingExplosion : ComponentSingleton<RingExplosion>
{
    private const float Gravity = 9.8f;

    private readonly int m_explosionPoolCount = 3;
    private readonly int m_ringCountMin;
    private readonly int m_ringCountMax = 20;
    private readonly float m_resetTimeOut = 3;
    private readonly float m_forwardImpulseMultiplier = 1;
    private readonly Vector3 m_minimumEjectionImpulse = new(2, 4, 2);
    private readonly Vector3 m_maximumEjectionImpulse = new(7, 8, 7);
    private Explosion[] m_explosions = [];

    /// <summary>Throws the rings up around a racer that has lost them, and shows that there were some, or none.</summary>
    public void TriggerRingLoss(Character character, int ringCount)
    {
        if (ringCount > 0)
        {
            Explosion explosion = FindOldest();
            explosion.Begin();
            // Of 35 lost rings only 20 fly. The upper limit is also the size of each burst's
            // array, so Add cannot run past its end.
            Scatter(explosion, character, Math.Clamp(ringCount, m_ringCountMin, m_ringCountMax));
        }
        character.ActivateEffect(ringCount > 0 ? CharacterEffectType.CharacterRingsDropped : CharacterEffectType.CharacterNoRingsDropped, true);
    }

    protected override void Start() => m_explosions = [.. Enumerable.Range(0, m_explosionPoolCount).Select(_ => new Explosion(m_ringCountMax))];

    protected override void Update()
    {
        foreach (Explosion explosion in m_explosions)
        {
            if (explosion.IsActive)
            {
                explosion.Fly(Time.Delta, Gravity);
                if (explosion.LifeTime > m_resetTimeOut)
                {
                    // The rings are not shown from the next frame on, so they vanish at full size,
                    // and the burst is free for another loss.
                    explosion.End();
                }
            }
        }
    }

    private Explosion FindOldest()
    {
        Explosion oldest = m_explosions[0];
        foreach (Explosion burst in m_explosions)
        {
            // An idle burst, once held, is kept; a running one gives way to an idle one or to one
            // that has flown longer. Of three running for 1.2, 2.5 and 0.4 seconds the second is
            // chosen; if the third were idle, it would be.
            oldest = oldest.IsActive && (!burst.IsActive || burst.LifeTime > oldest.LifeTime) ? burst : oldest;
        }
        return oldest;
    }

    /// <summary>The player's own rings fly on with the kart, so that they are seen.</summary>
    private void Scatter(Explosion explosion, Character character, int count)
    {
        Vector3 inherited = character.IsFriendlyDominant
            ? Vector3.Transform(Vector3.UnitZ, character.CurrentRotation) * character.CurrentSpeed * m_forwardImpulseMultiplier : default;
        Vector3 start = character.GetRingExplosionPosition().Position;
        for (int i = 0; i < count; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / count);
            // Rolled anew for each axis of each ring, so speeds differ while the angles stay even:
            // of 4 rings the first goes along +Z, then +X, -Z and -X.
            float impulse(int axis) => Rng.Shared.Range(m_minimumEjectionImpulse[axis], m_maximumEjectionImpulse[axis]);
            explosion.Add(start, inherited + new Vector3(impulse(0) * sin, impulse(1), impulse(2) * cos));
        }
    }

    /// <summary>One burst of rings, which fly again in the next one.</summary>
    private sealed class Explosion(int mostRings)
    {
        private readonly (Ring Ring, Vector3 Velocity)[] m_rings = [.. Enumerable.Range(0, mostRings).Select(_ => (new Ring(Ring.Type.Gold, default, Quaternion.Identity), default(Vector3)))];
        private int m_count;

        public bool IsActive { get; private set; }

        public float LifeTime { get; private set; }

        public void Begin()
        {
            (IsActive, LifeTime, m_count) = (true, 0, 0);
        }

        public void End() => IsActive = false;

        public void Add(Vector3 start, Vector3 velocity)
        {
            Ring ring = m_rings[m_count].Ring;
            // Position cannot be set, and the ring still lies where its last burst left it, so it
            // is moved by the difference.
            ring.Fly(start - ring.Position);
            m_rings[m_count++] = (ring, velocity);
        }

        public void Fly(float dt, float gravity)
        {
            LifeTime += dt;
            TrackRingManager rings = RaceScene.Track.RingManager;
            for (int i = 0; i < m_count; i++)
            {
                (Ring ring, Vector3 velocity) = m_rings[i];
                velocity.Y -= gravity * dt;
                ring.Fly(velocity * dt);
                // The pair was copied out of the array; without writing it back, gravity would not
                // add up over the frames.
                m_rings[i] = (ring, velocity);
                rings.Show(ring);
            }
        }
    }
}
