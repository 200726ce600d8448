namespace Server.Races;

/// <summary>Lets each player do something only so often in a minute.</summary>
/// <param name="most">How often that is.</param>
internal sealed class MinuteCounts(int most)
{
    private const long Minute = 60_000;

    /// <summary>Whose minute has begun when, and how often it was since.</summary>
    private readonly Dictionary<long, (long Since, int Count)> m_counts = [];

    /// <summary>Whether a player has already done it as often as they may.</summary>
    public bool IsFull(long player, long now) => m_counts.TryGetValue(player, out (long Since, int Count) known) && now - known.Since < Minute && known.Count >= most;

    /// <summary>Counts one more time.</summary>
    public void Add(long player, long now)
    {
        foreach (long over in m_counts.Where(one => now - one.Value.Since >= Minute).Select(one => one.Key).ToArray())
        {
            m_counts.Remove(over);
        }
        (long since, int count) = m_counts.GetValueOrDefault(player, (now, 0));
        m_counts[player] = (since, count + 1);
    }
}
