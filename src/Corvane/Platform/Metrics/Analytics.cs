namespace Corvane.Platform.Metrics;

/// <summary>Counts what happens in the game. As long as nobody is there to receive it nothing is collected, kept or asked for.</summary>
public static class Analytics
{
    public static bool IsSupported => HomeServices.Receiver is not null;

    private static AnalyticsSystem? System => IsSupported ? ProcessManager.GetSystemSafe<AnalyticsSystem>() : null;

    /// <summary>Adds an event to those of the session, which are sent together.</summary>
    public static void PushAnalyticsEvent(IAnalyticsEvent happened) => System?.PushAnalyticsEvent(happened);

    /// <summary>The number of the next event, which nobody else gets; -1 while nothing is counted.</summary>
    public static int GetEventIndex() => System?.GetEventIndex() ?? -1;

    /// <summary>Numbers begin anew with each session.</summary>
    public static void ResetEventIndex() => System?.ResetEventIndex();

    /// <summary>Sends what has happened so far, now or as soon as the player allows it.</summary>
    /// <param name="isSessionOver">What could not be sent in this session is tried again.</param>
    public static void SendAnalyticsEvents(bool isSessionOver) => System?.SendAnalyticsEvents(isSessionOver);

    /// <summary>Forgets what has not been sent, here and on the disk.</summary>
    public static void ClearAnalyticsEvents() => ProcessManager.GetSystemSafe<AnalyticsSystem>()?.ClearAnalyticsEvents();
}
