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
            Explosion explosion = m_explosions.MaxBy(burst => burst.IsActive ? burst.LifeTime : float.MaxValue)!;
            explosion.Begin();
            Scatter(explosion, character, Math.Clamp(ringCount, m_ringCountMin, m_ringCountMax));
        }
        character.ActivateEffect(ringCount > 0 ? CharacterEffectType.CharacterRingsDropped : CharacterEffectType.CharacterNoRingsDropped, true);
    }

    protected override void Start() => m_explosions = [.. Enumerable.Range(0, m_explosionPoolCount).Select(_ => new Explosion())];

    protected override void Update()
    {
        foreach (Explosion explosion in m_explosions)
        {
            if (explosion.IsActive)
            {
                explosion.Fly(Time.Delta, Gravity);
                if (explosion.LifeTime > m_resetTimeOut)
                {
                    explosion.End();
                }
            }
        }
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
            float impulse(int axis) => Rng.Shared.Range(m_minimumEjectionImpulse[axis], m_maximumEjectionImpulse[axis]);
            explosion.Add(new Ring(Ring.Type.Gold, start, Quaternion.Identity), inherited + new Vector3(impulse(0) * sin, impulse(1), impulse(2) * cos));
        }
    }

    /// <summary>One burst of rings.</summary>
    private sealed class Explosion
    {
        private readonly List<(Ring Ring, Vector3 Velocity)> m_ringList = [];

        public bool IsActive { get; private set; }

        public float LifeTime { get; private set; }

        public void Begin()
        {
            m_ringList.Clear();
            (IsActive, LifeTime) = (true, 0);
        }

        public void End() => IsActive = false;

        public void Add(Ring ring, Vector3 velocity) => m_ringList.Add((ring, velocity));

        public void Fly(float dt, float gravity)
        {
            LifeTime += dt;
            TrackRingManager? rings = TracksLoader.Instance.OrNull()?.CurrentTrack.OrNull()?.RingManager;
            for (int i = 0; i < m_ringList.Count; i++)
            {
                (Ring ring, Vector3 velocity) = m_ringList[i];
                velocity.Y -= gravity * dt;
                ring.Fly(velocity * dt);
                m_ringList[i] = (ring, velocity);
                rings.OrNull()?.Show(ring);
            }
        }
    }
}
