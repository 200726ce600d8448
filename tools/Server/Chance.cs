namespace Server;

/// <summary>Everything that luck decides. With a seed it decides the same again.</summary>
public sealed class Chance(int? seed)
{
    private readonly Lock m_lock = new();
    private readonly Random m_random = seed is { } number ? new Random(number) : new Random();

    /// <summary>A number between two bounds, both included.</summary>
    public int Between(int least, int most)
    {
        lock (m_lock)
        {
            return m_random.Next(least, Math.Max(least, most) + 1);
        }
    }

    /// <summary>Whether something happens that has this probability.</summary>
    public bool Happens(double probability) => Draw() < probability;

    /// <summary>A number from 0 to 1, for things of which only one can happen.</summary>
    public double Draw()
    {
        lock (m_lock)
        {
            return m_random.NextDouble();
        }
    }

    public T Pick<T>(IReadOnlyList<T> choices) => choices[Between(0, choices.Count - 1)];
}
