using Corvane.Meta.Progress;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Leaderboards;

/// <summary>The best time that a run against the clock is compared with.</summary>
public static class TimeToBeat
{
    private const int MillisecondsInHundredth = 10;

    /// <summary>In this week's time trial the player's best time of this week, elsewhere the best one on this device; null before the first.</summary>
    public static TimeSpan? Get(RaceType type, string track, int laps) =>
        type == RaceType.Online && Boards is { } boards && boards.TryGetLocalLeaderboardEntryScore(LeaderboardIdentifier.TimeTrial, out long score)
        && boards.TryGetMetadata(LeaderboardIdentifier.TimeTrial, out AppleLeaderboardGetMetadataResult? week) && week.SceneName == track && week.LapCount == laps
            ? FromScore(score)
            : BestTimes.Instance.OrNull()?.Get(track, laps);

    /// <summary>What a time is that a board counts in hundredths; null for none.</summary>
    public static TimeSpan? FromScore(long score) => score > 0 ? TimeSpan.FromMilliseconds(score * MillisecondsInHundredth) : null;

    private static LeaderboardProvider? Boards => ProcessManager.GetSystemSafe<LeaderboardProvider>();
}
