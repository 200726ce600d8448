namespace Corvane.Platform.Leaderboards;

/// <summary>A round as it stands.</summary>
/// <param name="Round">Which one it is.</param>
/// <param name="Own">The local player's place; null without a result.</param>
/// <param name="Entries">The best places.</param>
/// <param name="TotalPlayerCount">How many have a result.</param>
public sealed record LeaderboardStanding(Leaderboard Round, LeaderboardEntry? Own, IReadOnlyList<LeaderboardEntry> Entries, long TotalPlayerCount);
