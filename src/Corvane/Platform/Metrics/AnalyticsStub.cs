namespace Corvane.Platform.Metrics;

/// <summary>Stands in where there is no <see cref="AnalyticsSystem"/>, as before the game has begun: nothing is collected, kept or asked for.</summary>
public sealed class AnalyticsStub : IAnalytics
{
    private IAnalyticsSettings? m_settings;

    public bool IsSupported => false;

    public string AnalyticsId => "";

    public void Initialise(IAnalyticsSettings settings) => m_settings = settings;

    public void Shutdown() { }

    public IAnalyticsSettings? GetAnalyticsSettings() => m_settings;

    public int GetEventIndex() => 0;

    public void ResetEventIndex() { }

    public void PushAnalyticsEventToAutomaticQueue(IAnalyticsEvent happened) { }

    public void PushAnalyticsEventToManualQueue(IAnalyticsEvent happened, int category) { }

    public void ProcessAnalyticsEventImmediately(IAnalyticsEvent happened) { }

    public void ProcessAutomaticQueueImmediately() { }

    public void ProcessManualQueue() { }

    public void ProcessManualQueue(int category) { }

    public void ResendEventsFromDisk(string path) { }

    public void SaveCrashDataToDisk(IAnalyticsEvent happened) { }

    public void ApplicationPause(bool paused) { }

    public void ClearAnalyticsEventsCached() { }

    public void ClearManualAnalyticsEventsCachedForCategory(int category) { }
}
