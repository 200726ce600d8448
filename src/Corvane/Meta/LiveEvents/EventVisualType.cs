namespace Corvane.Meta.LiveEvents;

/// <summary>What there is to see of an event.</summary>
public enum EventVisualType { None = 0, Progress = 1, Leaderboard = 2, ProgressAndLeaderboard = 3, GlobalModifier = 4 }
