namespace Corvane.Platform.Metrics;

/// <summary>Something that happened in the game and is to be counted.</summary>
public interface IAnalyticsEvent
{
    /// <summary>Whether all is known that only the login tells. Until then the event waits.</summary>
    bool IsLateDataReady { get; }

    /// <summary>The event as its receiver reads it. It is asked for once, when all is known, and belongs to whoever asked.</summary>
    JSONHashtable CreateData();
}
