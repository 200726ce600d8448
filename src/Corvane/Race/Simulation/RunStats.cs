using RaceServerAPI;

namespace Corvane.Race.Simulation;

/// <summary>Whole numbers under three texts each, kept as the records in which they travel to the race server.</summary>
public sealed class RunStats
{
    private readonly List<KeysValuePair> m_stats = [];

    /// <summary>An array for each number of them.</summary>
    private readonly List<KeysValuePair[]> m_worthSending = [[]];

    public void IncreaseStat(int value, string? keyOne, string? keyTwo, string? keyThree) => FindItem(keyOne, keyTwo, keyThree).Value += value;

    public void SetStat(int value, string? keyOne, string? keyTwo, string? keyThree)
    {
        KeysValuePair item = FindItem(keyOne, keyTwo, keyThree);
        (item.Value, item.Set) = (value, true);
    }

    /// <summary>
    /// Those worth sending, or null when there are none: encode them at once, since the next call and a reset change the array.
    /// </summary>
    public KeysValuePair[]? GetKeysValuePairArray()
    {
        int count = 0;
        foreach (KeysValuePair item in m_stats)
        {
            count += IsWorthSending(item) ? 1 : 0;
        }
        if (count == 0)
        {
            return null;
        }
        while (m_worthSending.Count <= count)
        {
            m_worthSending.Add(new KeysValuePair[m_worthSending.Count]);
        }
        KeysValuePair[] worthSending = m_worthSending[count];
        int place = 0;
        foreach (KeysValuePair item in m_stats)
        {
            if (IsWorthSending(item))
            {
                worthSending[place++] = item;
            }
        }
        return worthSending;
    }

    /// <summary>Begins all counts anew.</summary>
    public void ResetValues()
    {
        foreach (KeysValuePair item in m_stats)
        {
            (item.Value, item.Set) = (0, false);
        }
    }

    private static bool IsWorthSending(KeysValuePair item) => item.Value > 0 || item.Set;

    private KeysValuePair FindItem(string? keyOne, string? keyTwo, string? keyThree)
    {
        foreach (KeysValuePair item in m_stats)
        {
            if (item.Keys![0] == keyOne && item.Keys[1] == keyTwo && item.Keys[2] == keyThree)
            {
                return item;
            }
        }
        var added = new KeysValuePair { Keys = [keyOne, keyTwo, keyThree] };
        m_stats.Add(added);
        return added;
    }
}
