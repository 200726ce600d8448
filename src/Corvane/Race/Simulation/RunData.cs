using Corvane.Race.Net;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>
/// The record of one race on this device: the player's rings and gates, and what the race server counts. The other files hold who came
/// when, and what that brings.
/// </summary>
public sealed partial class RunData
{
    private static readonly Dictionary<(string?, string?, string?), string> s_fullNames = [];

    /// <summary>What the race server has not heard of yet.</summary>
    private readonly RunStats m_runStats = new();
    private readonly Dictionary<string, int> m_wholeRun = [];
    private bool m_isThrough;

    /// <summary>Comes with the new number of rings whenever it changes.</summary>
    public FastAction<int>? OnRunRingsValueChanged { get; set; }

    /// <summary>Milliseconds that the player waited for opponents.</summary>
    public int MatchmakingTime { get; set; }

    /// <summary>Those that the player holds now.</summary>
    public int RingCount { get; private set; }

    /// <summary>All that the player had up to the finish line, also those that were lost again.</summary>
    public int RingsCollected { get; private set; }

    /// <summary>The most rings that the player can hold.</summary>
    public int RingCapacity { get; private set; }

    /// <summary>Gates that the player went through, up to there.</summary>
    public int SpeedGateHits { get; private set; }

    /// <summary>The run is over for this device.</summary>
    public bool RunHasEnded
    {
        get;
        set
        {
            EndedAt = value && !field ? Time.UnscaledNow : EndedAt;
            field = value;
        }
    }

    /// <summary>When the run ended, by the clock that never stands still.</summary>
    public double EndedAt { get; private set; }

    /// <summary>The whole race is over; from then on finishes are no longer replaced.</summary>
    public bool HasFullRaceFinished { get; set; }

    public static string GetFullStatName(string? one, string? two, string? three)
    {
        if (!s_fullNames.TryGetValue((one, two, three), out string? name))
        {
            s_fullNames[(one, two, three)] = name = one + (string.IsNullOrEmpty(two) ? "" : "." + two) + (string.IsNullOrEmpty(three) ? "" : "." + three);
        }
        return name;
    }

    /// <summary>The last part of statistics that league races count apart: null in any other race.</summary>
    public static string? TeamOnlineKey() => SessionManager.CurrentSession?.IsLeagueRace == true ? "Online.Team2P" : null;

    public void IncreaseRunStat(string? one, string? two = null, string? three = null) => IncreaseRunStat(1, one, two, three);

    public void IncreaseRunStat(int value, string? one, string? two = null, string? three = null)
    {
        if (m_isThrough)
        {
            return;
        }
        m_runStats.IncreaseStat(value, one, two, three);
        string name = GetFullStatName(one, two, three);
        m_wholeRun[name] = m_wholeRun.GetValueOrDefault(name) + value;
        QXEventDispatch.GenerateEvent(EventNames.OnScoringStatIncreased, name, value);
    }

    public void SetRunStat(int value, string? one, string? two = null, string? three = null)
    {
        m_runStats.SetStat(value, one, two, three);
        string name = GetFullStatName(one, two, three);
        m_wholeRun[name] = value;
        QXEventDispatch.GenerateEvent(EventNames.OnScoringStatSet, name, value);
    }

    /// <summary>Nothing counts any more: behind the finish line the kart rolls on through more rings, and behind others.</summary>
    public void StopCounting() => m_isThrough = true;

    /// <summary>What has been counted since the start, also what was reported long ago.</summary>
    public int GetRunStat(string? one, string? two = null, string? three = null) => m_wholeRun.GetValueOrDefault(GetFullStatName(one, two, three));

    /// <summary>What changed since the last report; encode it before anything else happens.</summary>
    public KeysValuePair[]? GetRunStatsAsAsKeysValuePairArray() => m_runStats.GetKeysValuePairArray();

    /// <summary>Forgets what was not reported yet, or has just been.</summary>
    public void ResetStatValues() => m_runStats.ResetValues();

    public void InitialiseRings(int count, int max)
    {
        (RingCount, RingCapacity) = (Math.Clamp(count, 0, max), max);
        RingsCollected = RingCount;                                         // as quests and events count them
        OnRunRingsValueChanged.Invoke(RingCount);
        SetRunStat(count, "Collected", "Rings");
    }

    /// <summary>Gives the player rings, or takes some.</summary>
    public void AddRings(int count)
    {
        RingCount = Math.Clamp(RingCount + count, 0, RingCapacity);
        OnRunRingsValueChanged.Invoke(RingCount);
        IncreaseRunStat(count, "Collected", "Rings");
        RingsCollected += m_isThrough ? 0 : Math.Max(count, 0);
    }

    /// <summary>Takes all rings and says how many they were.</summary>
    public int LoseRings()
    {
        int lost = RingCount;
        RingCount = 0;
        OnRunRingsValueChanged.Invoke(0);
        return lost;
    }

    public void TriggeredSpeedGate()
    {
        SpeedGateHits += m_isThrough ? 0 : 1;
        IncreaseRunStat("Use", "SpeedRing", TeamOnlineKey());
    }
}
