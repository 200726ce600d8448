namespace Corvane.Platform.Metrics;

/// <summary>
/// Takes events and brings them to their receiver. Those of the automatic queue go as soon as there are enough of them, those of a category when somebody says so.
/// Callers choose the numbers of their categories, from 1.
/// </summary>
public interface IAnalytics
{
    bool IsSupported { get; }

    /// <summary>The name of this device for the receiver, if the settings want one.</summary>
    string? AnalyticsId { get; }

    /// <summary>Begins with what the last game has left. Before that, nothing is counted.</summary>
    void Initialise(IAnalyticsSettings settings);

    /// <summary>Ends counting. What waits stays on the disk for the next start.</summary>
    void Shutdown();

    /// <summary>Null before the beginning and after the end.</summary>
    IAnalyticsSettings? GetAnalyticsSettings();

    /// <summary>The number of the next event, which nobody else gets; -1 while nothing is counted.</summary>
    int GetEventIndex();

    /// <summary>A new session begins: events are numbered anew.</summary>
    void ResetEventIndex();

    void PushAnalyticsEventToAutomaticQueue(IAnalyticsEvent happened);

    void PushAnalyticsEventToManualQueue(IAnalyticsEvent happened, int category);

    /// <summary>Sends an event without regard to any queue.</summary>
    void ProcessAnalyticsEventImmediately(IAnalyticsEvent happened);

    /// <summary>Sends the automatic queue, however short it is.</summary>
    void ProcessAutomaticQueueImmediately();

    /// <summary>Sends all categories.</summary>
    void ProcessManualQueue();

    /// <summary>Sends one category.</summary>
    void ProcessManualQueue(int category);

    /// <summary>Sends the events of another file, which is deleted.</summary>
    void ResendEventsFromDisk(string path);

    /// <summary>Writes an event at once, with what is known: there may be no next frame.</summary>
    void SaveCrashDataToDisk(IAnalyticsEvent happened);

    /// <summary>The player turns to something else, or back to the game.</summary>
    void ApplicationPause(bool paused);

    /// <summary>Forgets what has not been sent, here and on the disk.</summary>
    void ClearAnalyticsEventsCached();

    /// <summary>Forgets what waits in one category.</summary>
    void ClearManualAnalyticsEventsCachedForCategory(int category);
}
