namespace Corvane.Platform.Leaderboards;

/// <summary>Whoever keeps boards for the game.</summary>
public abstract class GameCenterLeaderboard
{
    /// <summary>There are boards, and the player is known there.</summary>
    public abstract bool IsAvailable { get; }

    /// <summary>Asks for a round. The callback comes exactly once, on the main thread, perhaps before this returns.</summary>
    /// <param name="id">The board.</param>
    /// <param name="isPrevious">The round before the present one.</param>
    /// <param name="scope">Among whom places are counted.</param>
    /// <param name="entries">How many of the best places are wanted.</param>
    /// <param name="callback">Takes whether there was an answer, and the round; null when there is no such round.</param>
    public abstract void Load(string id, bool isPrevious, LeaderboardPlayerScope scope, int entries, Action<bool, LeaderboardStanding?> callback);
}
