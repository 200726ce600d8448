using StateServerApi;

namespace Corvane.Backend.Player;

/// <summary>The player's scores on boards.</summary>
public sealed class AppleLeaderboardStateDictionary() : StateDictionary<string, AppleLeaderboardState, AppleLeaderboard>(
    record => record.Type ?? "", type => new AppleLeaderboard { Type = type }, record => new AppleLeaderboardState(record));
