namespace Corvane.Platform.Leaderboards;

/// <summary>Among whom places are counted.</summary>
public enum LeaderboardPlayerScope { Global = 0, FriendsOnly = 1 }
