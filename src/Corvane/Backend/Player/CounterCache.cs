using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>Tells how far the player's counters have moved since the first look at them.</summary>
public sealed class CounterCache
{
    private readonly Dictionary<Counters, int> m_counterDifferences = [];
    private Dictionary<Counters, int>? m_firstSnapshot;

    /// <summary>The latest look at every counter against the first one.</summary>
    public IReadOnlyDictionary<Counters, int> GetDifference => m_counterDifferences;

    public void TakeSnapshot(PlayerState playerState)
    {
        Dictionary<Counters, int> snapshot = Enum.GetValues<Counters>().ToDictionary(counter => counter, counter => playerState.GetCounterState(counter).Value);
        m_firstSnapshot ??= snapshot;
        foreach ((Counters counter, int value) in snapshot)
        {
            m_counterDifferences[counter] = value - m_firstSnapshot[counter];
        }
    }

    /// <summary>Lets the next look be the first one.</summary>
    public void Clear() => m_firstSnapshot = null;
}
