namespace Corvane.Platform.Metrics;

/// <summary>Something that happened in the game and is to be counted.</summary>
public interface IAnalyticsEvent
{
    /// <summary>Whether all is known that only the login tells. Until then the event waits.</summary>
    bool IsLateDataReady { get; }

    /// <summary>The event leaves the device even where others wait for the player's consent or the network.</summary>
    bool CanBeSentEarly => false;

    /// <summary>Comes once, when all is known, just before the event is written.</summary>
    void SetLateData() { }

    /// <summary>The event as its receiver reads it. It is asked for once, and belongs to whoever asked.</summary>
    JSONHashtable CreateData();

    /// <summary>Nobody needs the event any more, whether it was written or not.</summary>
    void ReleaseEvent() { }
}
