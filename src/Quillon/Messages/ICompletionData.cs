namespace Quillon;

/// <summary>A publication that waits for its subscribers.</summary>
public interface ICompletionData
{
    /// <summary>Ends the publication after so many real milliseconds; a negative time never does.</summary>
    void RunTimeout(int timeoutMs);

    /// <summary>What a subscriber calls when it has finished.</summary>
    Action GetSubscriberCompletedCallback(int subscriberIndex);
}
