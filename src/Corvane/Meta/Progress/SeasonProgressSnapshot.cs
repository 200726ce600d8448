namespace Corvane.Meta.Progress;

/// <summary>The player's progress in a season before and after the latest news, for whoever shows the difference.</summary>
public sealed class SeasonProgressSnapshot
{
    public int SnapshottedSeasonProgress { get; internal set; }

    public int CurrentSeasonProgress { get; internal set; }

    public int Delta => CurrentSeasonProgress - SnapshottedSeasonProgress;

    /// <summary>The difference has been shown.</summary>
    public void Reset() => SnapshottedSeasonProgress = CurrentSeasonProgress = 0;
}
