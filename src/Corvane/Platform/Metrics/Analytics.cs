namespace Corvane.Platform.Metrics;

/// <summary>Counts what happens in the game, if the player agrees and there is somebody to tell. Otherwise nothing is collected, kept or asked for.</summary>
public static class Analytics
{
    private static AnalyticsSystem? s_system;

    /// <summary>Who receives the counts; null for nobody.</summary>
    public static Uri? Receiver { get; set; }

    public static bool IsSupported => Receiver is not null;

    /// <summary>Begins to count, in place of whatever counted before.</summary>
    public static void Initialise(AnalyticsSystem system) => s_system = system;

    /// <summary>Adds an event to those of the session, which are sent together.</summary>
    public static void PushAnalyticsEvent(IAnalyticsEvent happened) => s_system?.PushAnalyticsEvent(happened);

    /// <summary>The number of the next event, which nobody else gets; -1 while nothing is counted.</summary>
    public static int GetEventIndex() => s_system?.GetEventIndex() ?? -1;

    /// <summary>Numbers begin anew with each session.</summary>
    public static void ResetEventIndex() => s_system?.ResetEventIndex();
}
