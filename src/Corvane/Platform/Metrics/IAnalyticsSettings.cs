namespace Corvane.Platform.Metrics;

/// <summary>What is counted, how patiently, and for whom. Whatever the player and the network decide is asked for again each time.</summary>
public interface IAnalyticsSettings
{
    /// <summary>Under which names the receiver files the events.</summary>
    string GameID { get; }
    string Environment { get; }

    /// <summary>Takes the events. While it is null they wait.</summary>
    Uri? ServerBaseURL { get; }

    /// <summary>With so many events the automatic queue is sent.</summary>
    int MaxQueueLength { get; }

    /// <summary>An event that failed once more than this waits for the next start, which tries it a last time.</summary>
    int MaxSendAttempts { get; }

    /// <summary>So many events fit into one request; 0 sets no limit.</summary>
    int MaxBatchSize => 0;

    /// <summary>A larger file was not written by this game, and is deleted; 0 sets no limit.</summary>
    int MaxReadFileSizeBytes => 10_000_000;

    /// <summary>Until they are, events wait.</summary>
    bool IsAnalyticsEventsSendingAllowed { get; }

    /// <summary>As soon as it is not, everything that waits is forgotten.</summary>
    bool IsAnalyticsEventsCollectionAllowed { get; }

    /// <summary>Events are numbered on where the last start has ended.</summary>
    bool PersistentEventIndex { get; }

    /// <summary>Whether this device gets a name of its own, which stays.</summary>
    bool UseAnalyticsId => false;

    /// <summary>Whether <see cref="ManagedExceptionHandlerCallback"/> hears of exceptions that are logged.</summary>
    bool UseManagedExceptionHandler => false;

    /// <summary>Gets the message and the stack trace, on the thread on which it happened.</summary>
    Action<string, string> ManagedExceptionHandlerCallback => static (_, _) => { };

    /// <summary>Whether anything is collected in this category.</summary>
    bool IsAnalyticsEventToManualQueueCollectionEnabled(int category);
}
