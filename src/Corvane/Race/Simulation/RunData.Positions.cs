using Corvane.Data.Drivers;
using Corvane.Data.Racing;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

public sealed partial class RunData
{
    public const int FirstPlace = 0;

    public const int SecondPlace = 1;

    /// <summary>The name of a player who is not through.</summary>
    private const string Nobody = "None";

    private const string RankXPScoreStat = "Obtained.RankXP.";

    /// <summary>Stands for every driver in the names of scores.</summary>
    private const string AnyCharacter = "{0}";

    private static readonly Strings[] s_placements =
    [
        Strings.LABEL_PLACEMENT_FIRST, Strings.LABEL_PLACEMENT_SECOND, Strings.LABEL_PLACEMENT_THIRD,
        Strings.LABEL_PLACEMENT_FOURTH, Strings.LABEL_PLACEMENT_FIFTH, Strings.LABEL_PLACEMENT_SIXTH,
    ];

    private readonly List<PlayerPositionData> m_playerPositions = [];

    /// <summary>Those who are through, in their order.</summary>
    public IReadOnlyList<PlayerPositionData> PlayerPositions => m_playerPositions;

    /// <summary>The player's own record, or null before it is through.</summary>
    public PlayerPositionData? LocalPlayerPositionData { get; private set; }

    /// <summary>Trophies that the race brought the player.</summary>
    public int TrophyGain { get; private set; }

    public bool HasReceivedRaceResults { get; private set; }

    /// <summary>The player's place, from 0; 0 before it is through.</summary>
    public int LocalPlayerPosition
    {
        get => LocalPlayerPositionData?.Position ?? 0;
        set => LocalPlayerPositionData?.Position = value;
    }

    public int LocalPlayerTeamPosition
    {
        get => LocalPlayerPositionData?.TeamPosition ?? 0;
        set => LocalPlayerPositionData?.TeamPosition = value;
    }

    public string LocalPlayerName => LocalPlayerPositionData?.Name ?? Nobody;

    /// <summary>The name of the player's driver.</summary>
    public string LocalPlayerCharacterName => LocalPlayerPositionData is { } player && CharacterDefinition.Get(player.Character) is { } driver ? driver.Name : Nobody;

    public long LocalPlayerFinishTime => LocalPlayerPositionData?.FinishTime ?? long.MaxValue;

    /// <summary>The player's team; 0 before it is through.</summary>
    public Team LocalTeam => LocalPlayerPositionData?.Team ?? 0;

    public void SetTrophyGain(int gain) => (TrophyGain, HasReceivedRaceResults) = (gain, true);

    /// <summary>Whether a racer is through.</summary>
    public bool HasFinishData(int sessionIndex) => m_playerPositions.Exists(record => record.PlayerIndex == sessionIndex);

    /// <summary>Records that a racer is through, and sets all places anew.</summary>
    public void AddNetworkPlayerFinishDataAndSort(SessionPlayer? player, long finishTime, bool didFinish, bool isLocalPlayer)
    {
        if (player is null)
        {
            return;
        }
        int place = m_playerPositions.FindIndex(record => record.PlayerIndex == player.Index);
        var data = new PlayerPositionData(player, finishTime, didFinish, isLocalPlayer);
        if (place < 0)
        {
            m_playerPositions.Add(data);
        }
        else if (!HasFullRaceFinished)
        {
            m_playerPositions[place] = data;
        }
        SortPlayersAndSetPositions();
        CalculateEndOfRaceResourceChanges();
    }

    /// <summary>Takes the final times over from the session's players. Who came home here when the race was over elsewhere did not finish.</summary>
    public void SetPlayersWithFinalsedPositionData()
    {
        foreach (PlayerPositionData record in m_playerPositions)
        {
            SessionPlayer player = record.SessionPlayerData;
            (record.FinishTime, record.DidFinish) = (player.FinalTime, !player.DidNotFinish);
        }
        SortPlayersAndSetPositions();
    }

    /// <summary>Whether a racer is through, and no other team's leader was before its own.</summary>
    public bool IsInWinningTeam(int sessionIndex) => m_playerPositions.Exists(record => record.PlayerIndex == sessionIndex && record.TeamPosition == 0);

    /// <summary>The team whose leader came first.</summary>
    public Team GetWinningTeam() => m_playerPositions.Find(record => record.IsDominant)?.Team ?? Team.TeamA;

    /// <summary>Milliseconds between the winner and a place.</summary>
    public float GetTimeFromLeaderMs(int position) =>
        position == 0 ? 0 : m_playerPositions[position].SessionPlayerData.FinalTime - m_playerPositions[0].SessionPlayerData.FinalTime;

    /// <summary>The player's place in words; empty beyond the sixth.</summary>
    public string FormatPlacementString() => LocalPlayerPosition >= s_placements.Length
        ? ""
        : Localisation.StringTable.GetString(Strings.LABEL_PLACEMENT_LABEL, Localisation.StringTable.GetString(s_placements[LocalPlayerPosition]));

    private void SortPlayersAndSetPositions()
    {
        m_playerPositions.Sort(static (a, b) => a.FinishTime != b.FinishTime ? a.FinishTime.CompareTo(b.FinishTime) : a.PlayerIndex.CompareTo(b.PlayerIndex));
        List<Team> teams = [];
        for (int i = 0; i < m_playerPositions.Count; i++)
        {
            PlayerPositionData record = m_playerPositions[i];
            record.Position = i;
            if (record.IsDominant && !teams.Contains(record.Team))
            {
                teams.Add(record.Team);
            }
            LocalPlayerPositionData = record.IsLocalPlayer ? record : LocalPlayerPositionData;
        }
        foreach (PlayerPositionData record in m_playerPositions)
        {
            int place = teams.IndexOf(record.Team);
            record.TeamPosition = place < 0 ? record.TeamPosition : place;
        }
    }

    /// <summary>Works out what trophies and experience each racer would go home with as things stand.</summary>
    private void CalculateEndOfRaceResourceChanges()
    {
        HashSet<int> beaten = [.. Enumerable.Range(0, SessionManager.CurrentSession?.NumPlayers ?? 0)];
        foreach (PlayerPositionData record in m_playerPositions)
        {
            beaten.Remove(record.PlayerIndex);
            CalculateTrophyDelta(record, beaten);
            RacePlacementRewardDefinition.Rewards rewards = RacePlacementRewardDefinition.GetRewards(record.SessionPlayerData.Role, record.Position, out int multiplier);
            CalculateXPDelta(record, rewards.ScoreStats, multiplier);
        }
    }

    private static void CalculateTrophyDelta(PlayerPositionData record, HashSet<int> beaten)
    {
        record.TrophyDelta = record.SessionPlayerData.CalculateTrophyGain(beaten, hasWon: record.TeamPosition == 0, out bool hasDoubled);
        record.HasTrophyDeltaDoubled = hasDoubled;
    }

    private static void CalculateXPDelta(PlayerPositionData record, Dictionary<string, int> scoreStats, int multiplier)
    {
        string driver = record.Character.GetString();
        int gained = scoreStats.Where(stat => stat.Key.StartsWith(RankXPScoreStat, StringComparison.Ordinal) && (stat.Key.Split('.')[2] is AnyCharacter || stat.Key.Split('.')[2] == driver))
            .Sum(stat => stat.Value);
        if (RaceCharactersManager.Instance.OrNull()?.GetCharacterFromSessionIndex(record.PlayerIndex).OrNull()?.SynergyLevel == CharactersManager.SynergyLevel.Full)
        {
            gained *= multiplier;
        }
        int required = CharacterDefinition.Get(record.Character)?.GetRankXPRequired(record.SessionPlayerData.CharacterRank + 1) ?? 0;
        int needed = Math.Max(0, required - CharactersManager.GetCharacterState(record.Character).Rank.XP);
        record.CharacterRankUp = required > 0 && gained >= needed;
        record.XPDelta = Math.Min(gained, needed);
    }
}
