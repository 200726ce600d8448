using Tarvo.Enums;

namespace Corvane.Platform.Leaderboards;

/// <summary>A player's place in a round.</summary>
/// <param name="PlayerId">By which the player's profile is found.</param>
/// <param name="DisplayName">May be empty.</param>
/// <param name="Driver">Whose face stands for the player.</param>
/// <param name="Rank">Counted from 1.</param>
/// <param name="Score">As the board counts.</param>
public sealed record LeaderboardEntry(string PlayerId, string DisplayName, Characters Driver, long Rank, long Score);
