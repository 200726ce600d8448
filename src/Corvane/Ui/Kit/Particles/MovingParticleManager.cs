namespace Corvane.Ui.Kit;

/// <summary>Lets rewards fly over all pages: from where they are won to the counter that receives them.</summary>
public sealed class MovingParticleManager : ComponentSingleton<MovingParticleManager>
{
    private readonly MovingParticle[] m_templates = [];
    private readonly Dictionary<ParticleType, MovingParticleEffect> m_pool = [];
    private readonly Dictionary<ParticleType, Transform> m_destinations = [];

    public enum ParticleType { None, SoftCurrencyA, XP, HardCurrencyA, SeasonStart, ChallengeCurrency, GrimbotBlastHit, Trophies }

    /// <summary>Lets rewards fly from an element to another one, or to the counter of their kind if none is given; without a counter nothing flies.</summary>
    public void Spawn(ParticleType particleType, Transform source, Transform? target = null, float duration = -1, int desiredParticles = -1)
    {
        if (target.OrNull() is { } given)
        {
            Fly(particleType, source.Position, given.Position, given, duration, desiredParticles);
        }
        else
        {
            Spawn(particleType, source.Position, duration, desiredParticles);
        }
    }

    public void Spawn(ParticleType particleType, Vector3 startPosition, float duration = -1, int desiredParticles = -1)
    {
        if (m_destinations.GetValueOrDefault(particleType).OrNull() is { } destination)
        {
            Fly(particleType, startPosition, destination.Position, destination, duration, desiredParticles);
        }
    }

    /// <summary>Places are those of elements, in pixels. A negative duration or number means the effect's own.</summary>
    public void Spawn(ParticleType particleType, Vector3 startPosition, Vector3 endPosition, float duration = -1, int desiredParticles = -1) =>
        Fly(particleType, startPosition, endPosition, null, duration, desiredParticles);

    /// <summary>The same from a place in the race to the counter.</summary>
    public void SpawnFromWorldSpace(ParticleType particleType, Vector3 startPosition, float duration = -1, int desiredParticles = -1)
    {
        if (Camera.Main.OrNull()?.WorldToScreen(startPosition) is { Z: > 0 } seen)
        {
            Spawn(particleType, seen with { Z = 0 }, duration, desiredParticles);
        }
    }

    public void SetParticleDestination(ParticleType particleType, Transform destination) => m_destinations[particleType] = destination;

    /// <summary>Forgets a counter, unless another one has taken its place.</summary>
    public void RemoveParticleDestination(ParticleType particleType, Transform destination)
    {
        if (ReferenceEquals(m_destinations.GetValueOrDefault(particleType), destination))
        {
            m_destinations.Remove(particleType);
        }
    }

    protected override void Awake()
    {
        base.Awake();
        foreach (MovingParticle entry in m_templates)
        {
            if (!m_pool.ContainsKey(entry.ParticleType))
            {
                m_pool[entry.ParticleType] = Make(entry);
                m_pool[entry.ParticleType].SceneObject.SetActive(false);
            }
        }
    }

    private void Fly(ParticleType particleType, Vector3 startPosition, Vector3 endPosition, Transform? receiver, float duration, int desiredParticles)
    {
        if (m_pool.GetValueOrDefault(particleType).OrNull() is { SceneObject.ActiveSelf: false } ready)
        {
            ready.Initialize(startPosition, endPosition, duration, () => ready.SceneObject.SetActive(false), desiredParticles, receiver);
        }
        else if (Array.Find(m_templates, entry => entry.ParticleType == particleType) is { } entry)
        {
            MovingParticleEffect another = Make(entry);
            another.Initialize(startPosition, endPosition, duration, () => Destroy(another.SceneObject), desiredParticles, receiver);
        }
    }

    private MovingParticleEffect Make(MovingParticle entry)
    {
        MovingParticleEffect effect = Instantiate(entry.Template, Transform);
        effect.Sprite = entry.Sprite;
        return effect;
    }

    /// <summary>What flies for a kind of reward.</summary>
    public sealed class MovingParticle
    {
        public MovingParticleEffect Template { get; private set; } = null!;

        public Sprite Sprite { get; private set; } = null!;

        public ParticleType ParticleType { get; private set; }
    }
}
