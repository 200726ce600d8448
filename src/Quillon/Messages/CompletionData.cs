/*
 * Tracks one publication until all its subscribers have reported, its time is over or it is
 * invalidated. The publisher's callback runs through Complete in the first two cases and not in
 * the third. RunTimeout, OnSubscriberFinished and Invalidate share m_complete, and whichever leads
 * to its being set first decides the end.
 */
namespace Quillon;

/// <summary>Counts those who have finished. Whatever is reported after the end changes nothing.</summary>
public sealed class CompletionData : ICompletionData
{
    private readonly int m_subscriberCount;
    private readonly Action m_subscriberCallback;
    private readonly Action m_finishedCallback;

    /// <summary>Those who have not finished yet, if anybody wants to know.</summary>
    private readonly Delegate?[]? m_unfinished;

    private int m_finishedCount;
    private bool m_complete;

    public CompletionData(IReadOnlyList<Delegate> subscribers, bool includeDebugInformation, Action finishedCallback)
    {
        (m_subscriberCount, m_subscriberCallback, m_finishedCallback) = (subscribers.Count, OnSubscriberFinished, finishedCallback);
        // A copy, so that clearing an entry leaves the handle's own list alone.
        m_unfinished = includeDebugInformation ? [.. subscribers] : null;
    }

    public Action GetSubscriberCompletedCallback(int subscriberIndex) => m_unfinished is null ? m_subscriberCallback : () =>
    {
        m_unfinished[subscriberIndex] = null;
        OnSubscriberFinished();
    };

    public async void RunTimeout(int timeoutMs)
    {
        if (timeoutMs < 0 || m_complete)
        {
            return;
        }
        // With 0 the delay is over already, so the timeout strikes before this call returns.
        await Task.Delay(timeoutMs);
        if (!m_complete)
        {
            LogTimedOutSubscribers();
            Complete();
        }
    }

    /// <summary>Ends the publication without telling anybody.</summary>
    public void Invalidate() => m_complete = true;

    private void OnSubscriberFinished()
    {
        if (!m_complete && ++m_finishedCount == m_subscriberCount)
        {
            Complete();
        }
    }

    private void Complete()
    {
        // Set before the callback, so that a report or timeout arriving during it cannot end the
        // publication twice.
        m_complete = true;
        m_finishedCallback();
    }

    private void LogTimedOutSubscribers()
    {
        foreach (Delegate? subscriber in m_unfinished ?? [])
        {
            if (subscriber is not null)
            {
                QXOutput.LogWarning($"Not finished in time: {subscriber.Method} Target: {subscriber.Target}");
            }
        }
    }
}
