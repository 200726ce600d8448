namespace Corvane.Platform.Metrics;

/// <summary>Keeps the events of a session until they are sent.</summary>
public sealed class AnalyticsSystem
{
    private readonly List<IAnalyticsEvent> m_unready = [];
    private int m_eventIndex;

    public void PushAnalyticsEvent(IAnalyticsEvent happened) => m_unready.Add(happened);

    public int GetEventIndex() => m_eventIndex++;

    public void ResetEventIndex() => m_eventIndex = 0;
}
