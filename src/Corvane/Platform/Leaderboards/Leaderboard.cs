using Protocol;

namespace Corvane.Platform.Leaderboards;

/// <summary>One round of a platform's board.</summary>
/// <param name="BaseLeaderboardID">The board, the same in every round.</param>
/// <param name="Title">For people.</param>
/// <param name="Type">Whether it begins anew.</param>
/// <param name="GroupIdentifier">What it belongs to.</param>
/// <param name="StartDate">When the round begins.</param>
/// <param name="NextStartDate">When the next one does.</param>
/// <param name="Duration">Seconds.</param>
public sealed record Leaderboard(string BaseLeaderboardID, string Title, LeaderboardType Type, string GroupIdentifier, DateTime StartDate, DateTime NextStartDate, double Duration)
{
    public DateTime EndDate => StartDate.AddSeconds(Duration);

    /// <summary>By this the game's own server knows the round.</summary>
    public int UniqueID { get; } = BoardRounds.NumberOf(BaseLeaderboardID, (int)Type, GroupIdentifier, StartDate, NextStartDate);

    /// <summary>Whether results count at a time.</summary>
    public bool IsOpenAt(DateTime time) => Type == LeaderboardType.Classic || (time >= StartDate && time < EndDate);
}
