namespace Corvane.Platform.Leaderboards;

/// <summary>How long a round of a board lasts: for ever, or until the next one begins.</summary>
public enum LeaderboardType { Classic = 0, Recurring = 1 }
