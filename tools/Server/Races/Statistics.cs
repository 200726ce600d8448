using RaceServerAPI;

namespace Server.Races;

/// <summary>What a game reports of its player's race. It is believed as far as a race allows it.</summary>
internal sealed class Statistics
{
    /// <summary>Nothing happens more often in a second, neither one thing nor all together that lie below a name.</summary>
    private const int MostInASecond = 3;

    /// <summary>Metres in a second that no kart reaches.</summary>
    private const int FastestKart = 150;

    /// <summary>No race brings more of them; a game that goes on inventing names costs no more memory.</summary>
    private const int MostNames = 2000;

    private readonly Dictionary<string, int> m_values = [];
    private double m_seconds;

    /// <summary>All values by their full names, such as "Collected.Rings".</summary>
    public IReadOnlyDictionary<string, int> Values => m_values;

    /// <summary>Takes a report.</summary>
    /// <param name="report">What came about since the last one, or measured values as they are.</param>
    /// <param name="seconds">How long the race has been going on.</param>
    public void Add(KeysValuePair?[]? report, double seconds)
    {
        m_seconds = Math.Max(m_seconds, seconds);
        foreach (KeysValuePair one in (report ?? []).OfType<KeysValuePair>())
        {
            string name = string.Join('.', (one.Keys ?? []).Where(key => !string.IsNullOrEmpty(key)));
            long value = one.Set ? one.Value : (long)m_values.GetValueOrDefault(name) + one.Value;
            if (m_values.Count >= MostNames && !m_values.ContainsKey(name))
            {
                return;
            }
            m_values[name] = (int)Math.Clamp(value, 0, MostOf(name, seconds));
        }
    }

    /// <summary>The sum of a statistic and all that lie below its name.</summary>
    public int Count(string name) =>
        (int)Math.Min(MostOf(name, m_seconds), m_values.Where(one => one.Key == name || one.Key.StartsWith(name + ".", StringComparison.Ordinal)).Sum(one => (long)one.Value));

    private static double MostOf(string name, double seconds) => seconds * (name == "Distance.Driven" ? FastestKart : MostInASecond);
}
