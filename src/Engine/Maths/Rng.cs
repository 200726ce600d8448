namespace Engine;

/// <summary>Random numbers whose state can be read, set and seeded: the same state gives the same numbers on every machine.</summary>
public sealed class Rng
{
    public Rng(int seed) => Seed(seed);

    /// <summary>The generator that everything without one of its own draws from.</summary>
    public static Rng Shared { get; } = new(Environment.TickCount);

    public ulong State { get; set; }

    public void Seed(int seed) => State = (ulong)(uint)seed;

    /// <summary>From 0 up to, not including, 1.</summary>
    public float Value() => (Next() >> 40) * (1f / (1 << 24));

    /// <summary>From the lower number up to the higher one.</summary>
    public float Range(float from, float to) => from + ((to - from) * Value());

    /// <summary>From the lower number up to, not including, the higher one; the lower one when the range is empty.</summary>
    public int Range(int from, int to) => to <= from ? from : from + (int)((Next() >> 32) * (ulong)((long)to - from) >> 32);

    /// <summary>A place inside a ball of radius 1.</summary>
    public Vector3 InsideSphere()
    {
        while (true)
        {
            var place = new Vector3(Range(-1f, 1f), Range(-1f, 1f), Range(-1f, 1f));
            if (place.LengthSquared() <= 1)
            {
                return place;
            }
        }
    }

    private ulong Next()
    {
        State += 0x9E3779B97F4A7C15;
        ulong z = State;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return z ^ (z >> 31);
    }
}
