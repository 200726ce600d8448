namespace Quillon;

/// <summary>A stream of random numbers of its own: the same seed or snapshot gives the same numbers, whoever else draws in between.</summary>
public sealed class RandomManager : ISystem
{
    private readonly Rng m_generator;
    private int m_initialSeed;

    public RandomManager() : this(Environment.TickCount)
    {
    }

    public RandomManager(int seed) => (m_generator, m_initialSeed) = (new Rng(seed), seed);

    /// <summary>Where a stream stands, and from which seed it began.</summary>
    public readonly record struct Snapshot(int InitialSeed, ulong State)
    {
        public Snapshot(int seed) : this(seed, new Rng(seed).State)
        {
        }
    }

    /// <summary>Where the stream stands now.</summary>
    public Snapshot InternalSnapshot => new(m_initialSeed, m_generator.State);

    public void Initialise(int seed) => Initialise(new Snapshot(seed));

    /// <summary>Goes on where a snapshot was taken.</summary>
    public void Initialise(Snapshot snapshot) => (m_initialSeed, m_generator.State) = (snapshot.InitialSeed, snapshot.State);

    /// <summary>From the lower number up to, not including, the higher one.</summary>
    public int GetRange(int min, int max) => m_generator.Range(min, max);

    public float GetRange(float min, float max) => m_generator.Range(min, max);

    /// <summary>Between 0 and 1.</summary>
    public float GetFloat() => m_generator.Value();

    public bool GetBool() => GetRange(0, 2) == 1;

    public Vector2 GetInsideUnitCircle()
    {
        while (true)
        {
            var place = new Vector2(GetRange(-1f, 1f), GetRange(-1f, 1f));
            if (place.LengthSquared() <= 1)
            {
                return place;
            }
        }
    }

    public Vector2 GetOnUnitCircle()
    {
        Vector2 place = GetInsideUnitCircle();
        return place.Length() > 1e-5f ? Vector2.Normalize(place) : Vector2.Zero;
    }

    public Vector3 GetInsideUnitSphere() => m_generator.InsideSphere();

    public Vector3 GetOnUnitSphere()
    {
        Vector3 place = GetInsideUnitSphere();
        return place.Length() > 1e-5f ? Vector3.Normalize(place) : Vector3.UnitY;
    }

    /// <summary>Puts a list into a random order.</summary>
    public void Shuffle<T>(IList<T> list)
    {
        for (int i = list.Count - 1; i > 0; i--)
        {
            int other = GetRange(0, i + 1);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }
}
