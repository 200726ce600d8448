using Corvane.Platform.Leaderboards;
using Tarvo.Enums;

namespace Corvane.Meta.Leaderboards;

/// <summary>What a player's place in the last round has brought and waits to be collected.</summary>
/// <param name="Bundle">The reward.</param>
/// <param name="Round">The round that is over.</param>
/// <param name="Place">The player's place in it.</param>
/// <param name="TotalPlayerCount">How many had a result.</param>
public sealed record LeaderboardRewardData(StoreBundles Bundle, Leaderboard Round, LeaderboardEntry Place, long TotalPlayerCount);
