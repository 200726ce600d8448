namespace Corvane.Platform.Metrics;

/// <summary>Counts what happens in the game: each call goes to the <see cref="AnalyticsSystem"/>. While no server takes what is counted, it waits.</summary>
public static class Analytics
{
    private static readonly AnalyticsStub s_stub = new();

    public static bool IsSupported => Instance.IsSupported;

    public static string? AnalyticsId => Instance.AnalyticsId;

    private static IAnalytics Instance => (IAnalytics?)ProcessManager.GetSystemSafe<AnalyticsSystem>() ?? s_stub;

    public static void Initialise(IAnalyticsSettings settings) => Instance.Initialise(settings);

    public static void Shutdown() => Instance.Shutdown();

    public static IAnalyticsSettings? GetAnalyticsSettings() => Instance.GetAnalyticsSettings();

    public static int GetEventIndex() => Instance.GetEventIndex();

    public static void ResetEventIndex() => Instance.ResetEventIndex();

    public static void PushAnalyticsEventToAutomaticQueue(IAnalyticsEvent happened) => Instance.PushAnalyticsEventToAutomaticQueue(happened);

    public static void PushAnalyticsEventToManualQueue(IAnalyticsEvent happened, int category) => Instance.PushAnalyticsEventToManualQueue(happened, category);

    public static void ProcessAnalyticsEventImmediately(IAnalyticsEvent happened) => Instance.ProcessAnalyticsEventImmediately(happened);

    public static void ProcessAutomaticQueueImmediately() => Instance.ProcessAutomaticQueueImmediately();

    public static void ProcessManualQueue() => Instance.ProcessManualQueue();

    public static void ProcessManualQueue(int category) => Instance.ProcessManualQueue(category);

    public static void ResendEventsFromDisk(string path) => Instance.ResendEventsFromDisk(path);

    public static void SaveCrashDataToDisk(IAnalyticsEvent happened) => Instance.SaveCrashDataToDisk(happened);

    public static void ApplicationPause(bool paused) => Instance.ApplicationPause(paused);

    public static void ClearAnalyticsEventsCached() => Instance.ClearAnalyticsEventsCached();

    public static void ClearManualAnalyticsEventsCachedForCategory(int category) => Instance.ClearManualAnalyticsEventsCachedForCategory(category);
}
