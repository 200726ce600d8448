namespace Engine;

/// <summary>
/// Throws out small solid things: puffs that swell and shrink away, or streaks that glow. They stay in the world when the object moves on.
/// What is asked of it also goes to the particle systems below it.
/// </summary>
public sealed class ParticleSystem : Component
{
    private const int Most = 200;

    private static readonly List<ParticleSystem> s_all = [];

    private static readonly List<Particle> s_none = [];

    /// <summary>Taken from a pool as long as there are any.</summary>
    private List<Particle>? m_particles;
    private readonly List<ParticleSystem> m_below = [];
    private Vector3 m_lastPosition;
    private Vector3 m_velocity;
    private float m_owed;
    private float m_flowed;

    internal static ListView<ParticleSystem> All => new(s_all);

    /// <summary>Begins whenever it is switched on.</summary>
    public bool PlayOnAwake { get; set; }

    /// <summary>Flows until it is stopped, after its burst.</summary>
    public bool Looping { get; set; } = true;

    /// <summary>Without looping it flows for so many seconds after its burst.</summary>
    public float Duration { get; set; }

    /// <summary>Whether new particles come; the flow goes on unseen without.</summary>
    public bool EmissionEnabled
    {
        get;
        set
        {
            field = value;
            foreach (ParticleSystem system in m_below)
            {
                system.EmissionEnabled = value;
            }
        }
    } = true;

    /// <summary>An object that is there exactly while the flow lasts, such as its light.</summary>
    public SceneObject? ShownMeanwhile { get; set; }

    /// <summary>Takes the light of the place; otherwise puffs are as bright as their colours.</summary>
    public bool Lit { get; set; }

    /// <summary>Is fire, which is as bright by night and in the shade.</summary>
    public bool Glows { get; set; }

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; } = 20;

    /// <summary>Particles at once when it begins.</summary>
    public int Burst { get; set; }

    /// <summary>Shortest and longest life in seconds.</summary>
    public Vector2 Lifetime { get; set; } = new(0.4f, 0.8f);

    /// <summary>Lowest and highest speed.</summary>
    public Vector2 Speed { get; set; } = new(1, 3);

    /// <summary>Where they fly, as seen from the object.</summary>
    public Vector3 Direction { get; set; } = Vector3.UnitY;

    /// <summary>By how many degrees they leave that direction.</summary>
    public float Spread { get; set; } = 30;

    /// <summary>How far from the object they begin.</summary>
    public float Radius { get; set; } = 0.1f;

    /// <summary>How far from the object they begin at least.</summary>
    public float InnerRadius { get; set; }

    /// <summary>What gets farther than this from the object, along an axis, comes back on its other side, so that a moving eye is always among them; 0 lets them go.</summary>
    public Vector3 Around { get; set; }

    public float Gravity { get; set; }

    /// <summary>The share of their speed that they lose in a second.</summary>
    public float Drag { get; set; } = 1;

    /// <summary>The share of the object's own speed that they keep, losing it like the rest.</summary>
    public float Carried { get; set; }

    /// <summary>How large they begin, and how large they grow.</summary>
    public Vector2 Size { get; set; } = new(0.2f, 0.6f);

    /// <summary>The colour of new particles; they change to the end colour.</summary>
    public Colour StartColour { get; set; } = Colour.White;

    /// <summary>White stands for the colour of their beginning.</summary>
    public Colour EndColour { get; set; } = Colour.White;

    /// <summary>Glowing streaks as long as their way in so many seconds; 0 stands for puffs.</summary>
    public float Streak { get; set; }

    /// <summary>Whether it throws out particles by itself.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Whether any of its particles are still to be seen.</summary>
    public bool IsSeen => IsPlaying || m_particles is not null || IsAnySeenBelow();

    internal ListView<Particle> Particles => new(m_particles ?? s_none);

    /// <summary>Makes room for so many systems that play at once, better before a race than in it.</summary>
    public static void MakeRoom(int systems) => Array.ForEach([.. Enumerable.Range(0, systems).Select(_ => TakeList())], Pool<Particle>.Return);

    /// <param name="velocity">How fast the object moves as it begins; later on it sees for itself.</param>
    public void Play(Vector3 velocity = default)
    {
        Begin(velocity);
        foreach (ParticleSystem system in m_below)
        {
            system.Begin(velocity);
        }
    }

    /// <summary>Ends the flow; what is out stays until it fades.</summary>
    public void Stop()
    {
        IsPlaying = false;
        ShownMeanwhile.OrNull()?.SetActive(false);
        foreach (ParticleSystem system in m_below)
        {
            system.Stop();
        }
    }

    public void Clear()
    {
        if (m_particles is { } particles)
        {
            m_particles = null;
            Pool<Particle>.Return(particles);
        }
    }

    public void Emit(int count)
    {
        for (int i = 0; i < count; i++)
        {
            Add(Transform.Position);
        }
    }

    protected internal override void Awake()
    {
        ShownMeanwhile.OrNull()?.SetActive(false);
        SceneObject.GetComponentsInChildren(true, m_below);
        m_below.Remove(this);
    }

    protected internal override void OnEnable()
    {
        m_lastPosition = Transform.Position;
        s_all.Add(this);
        if (PlayOnAwake)
        {
            Play();
        }
    }

    protected internal override void OnDisable()
    {
        s_all.Remove(this);
        Clear();
        IsPlaying = false;
    }

    protected internal override void LateUpdate()
    {
        float dt = Time.Delta;
        m_velocity = dt > 0 ? (Transform.Position - m_lastPosition) / dt : m_velocity;
        if (m_particles is { } particles)
        {
            Move(particles, dt);
        }
        if (IsPlaying)
        {
            Flow(dt);
        }
        m_lastPosition = Transform.Position;
    }

    private void Move(List<Particle> particles, float dt)
    {
        for (int i = particles.Count - 1; i >= 0; i--)
        {
            Particle particle = particles[i];
            particle.Age += dt;
            if (particle.Age >= particle.Lifetime)
            {
                particles[i] = particles[^1];
                particles.RemoveAt(particles.Count - 1);
                continue;
            }
            particle.Velocity += new Vector3(0, -Gravity * dt, 0) - (particle.Velocity * Math.Min(Drag * dt, 1));
            particle.Carried -= particle.Carried * Math.Min(Drag * dt, 1);
            particle.Position += (particle.Velocity + particle.Carried) * dt;
            if (Around != default)
            {
                particle.Position = KeepAround(particle.Position);
            }
            particles[i] = particle;
        }
        if (particles.Count == 0)
        {
            Clear();
        }
    }

    private void Begin(Vector3 velocity)
    {
        IsPlaying = Looping || Duration > 0;
        (m_owed, m_flowed, m_lastPosition, m_velocity) = (0, 0, Transform.Position, velocity);
        ShownMeanwhile.OrNull()?.SetActive(IsPlaying);
        Emit(Burst);
    }

    /// <summary>Spreads new particles over the way since the last frame, so that fast things leave an even trail.</summary>
    private void Flow(float dt)
    {
        m_flowed += dt;
        if (!Looping && m_flowed > Duration)
        {
            Stop();
            return;
        }
        m_owed += EmissionEnabled ? Rate * dt : 0;
        int count = (int)m_owed;
        m_owed -= count;
        for (int i = 0; i < count; i++)
        {
            Add(Vector3.Lerp(m_lastPosition, Transform.Position, (i + 1f) / count));
        }
    }

    private static List<Particle> TakeList()
    {
        List<Particle> particles = Pool<Particle>.Take();
        particles.EnsureCapacity(Most);
        return particles;
    }

    private Vector3 KeepAround(Vector3 place)
    {
        Vector3 centre = Transform.Position;
        for (int axis = 0; axis < 3; axis++)
        {
            place[axis] = centre[axis] - Around[axis] + Maths.Repeat(place[axis] - centre[axis] + Around[axis], Around[axis] * 2);
        }
        return place;
    }

    private bool IsAnySeenBelow()
    {
        foreach (ParticleSystem system in m_below)
        {
            if (system.IsPlaying || system.m_particles is not null)
            {
                return true;
            }
        }
        return false;
    }

    private void Add(Vector3 place)
    {
        if (m_particles?.Count >= Most || SceneRenderer.Current is null)
        {
            return;
        }
        if (m_particles is null)
        {
            m_particles = TakeList();
        }
        Rng random = ParticleRenderer.Random;
        var aside = Maths.Euler(random.Range(-Spread, Spread), random.Range(-Spread, Spread), random.Range(-Spread, Spread));
        Vector3 way = Vector3.Transform(Vector3.Transform(Maths.Normalise(Direction), aside), Transform.Rotation);
        m_particles.Add(new Particle
        {
            Position = place + OutOfTheMiddle(random.InsideSphere()),
            Velocity = way * random.Range(Speed.X, Speed.Y),
            Carried = m_velocity * Carried,
            Lifetime = random.Range(Lifetime.X, Lifetime.Y),
            Start = StartColour,
            End = EndColour == Colour.White ? StartColour : EndColour,
            Size = Size * random.Range(0.75f, 1.25f),
        });
    }

    private Vector3 OutOfTheMiddle(Vector3 offset) => (offset * (Radius - InnerRadius)) + (Maths.Normalise(offset) * InnerRadius);

    internal struct Particle
    {
        public Vector3 Position;
        public Vector3 Velocity;
        public Vector3 Carried;
        public float Age;
        public float Lifetime;
        public Colour Start;
        public Colour End;

        /// <summary>At its beginning and at its largest.</summary>
        public Vector2 Size;
    }
}
