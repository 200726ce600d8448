namespace Corvane.Platform.Metrics;

/// <summary>How this game counts.</summary>
/// <param name="isCollectionAllowed">Whether the player lets events be kept.</param>
/// <param name="isSendingAllowed">Whether they may leave the device.</param>
public sealed class AnalyticsSettings(Func<bool> isCollectionAllowed, Func<bool> isSendingAllowed) : IAnalyticsSettings
{
    /// <summary>What happens in a session waits here, and is sent together. The game uses no other category.</summary>
    public const int SessionQueueCategory = 1;

    private static string s_cachedGameId = EnvironmentConstants.EnvironmentGameId;

    public string GameID => s_cachedGameId;

    public string Environment => "prod";

    public Uri? ServerBaseURL => HomeServices.Receiver;

    public int MaxQueueLength => 1;

    public int MaxSendAttempts => 3;

    public int MaxBatchSize => 50;

    public bool IsAnalyticsEventsSendingAllowed => isSendingAllowed();

    public bool IsAnalyticsEventsCollectionAllowed => isCollectionAllowed();

    public bool PersistentEventIndex => true;

    /// <summary>Takes the name that the servers want.</summary>
    public static void SetAnalyticsGameId(string gameId) => s_cachedGameId = gameId;

    public bool IsAnalyticsEventToManualQueueCollectionEnabled(int category) => category == SessionQueueCategory;
}
