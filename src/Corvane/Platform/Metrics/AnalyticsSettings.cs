namespace Corvane.Platform.Metrics;

/// <summary>Under which names the counts of this game are filed.</summary>
public static class AnalyticsSettings
{
    public const string Environment = "prod";

    public static string GameID { get; private set; } = "corvane";

    /// <summary>Takes the name that the servers want.</summary>
    public static void SetAnalyticsGameId(string gameId) => GameID = gameId;
}
