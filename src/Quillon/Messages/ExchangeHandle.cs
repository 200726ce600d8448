namespace Quillon;

public delegate void MessageCallback();

/// <summary>Hears a message; what it changes in the argument, later subscribers and the publisher see.</summary>
public delegate void MessageCallback<TArg>(ref TArg argument);

/// <summary>Hears a message and calls back once it has done what it does about it.</summary>
public delegate void MessageCallbackWithCompletion<TArg>(ref TArg argument, Action completed);

/// <summary>Which subscribers a publication reaches: those that listen to every value, or to this one.</summary>
[Flags]
public enum MessageBroadcastType { Unbound = 1, Bound = 2, Both = 3 }

/// <summary>An exchange's view of its handles.</summary>
public interface IExchangeHandle
{
    bool Valid { get; }

    /// <summary>Sends the subscribers away, for good.</summary>
    void Invalidate();
}

/// <summary>The subscribers of one message.</summary>
public abstract class ExchangeHandleBase<TCallback> : IExchangeHandle where TCallback : Delegate
{
    public bool Valid { get; private set; } = true;

    public IReadOnlyList<TCallback> Subscribers => Callbacks;

    protected List<TCallback> Callbacks { get; } = [];

    public void SubscribeToMessage(TCallback subscriber) => Subscribe(Callbacks, subscriber);

    public bool UnsubscribeFromMessage(TCallback subscriber) => Callbacks.Remove(subscriber);

    public virtual void Invalidate()
    {
        Callbacks.Clear();
        Valid = false;
    }

    protected void Subscribe(List<TCallback> subscribers, TCallback subscriber)
    {
        if (Valid)
        {
            subscribers.Add(subscriber);
        }
        else
        {
            QXOutput.LogError($"Subscribing from an invalid exchange handle: {subscriber} Method: {subscriber.Method} Target: {subscriber.Target}");
        }
    }
}

/// <summary>A message without an argument.</summary>
public sealed class ExchangeHandle : ExchangeHandleBase<MessageCallback>
{
    /// <summary>Calls those who are subscribed now.</summary>
    public void PublishMessage()
    {
        int count = Callbacks.Count;
        for (int i = 0; i < count && i < Callbacks.Count; i++)
        {
            Callbacks[i]();
        }
    }
}

/// <summary>A message with an argument; several values travel as a tuple. Subscribers may listen to every value, or to one.</summary>
public sealed class ExchangeHandleBoundCallbackArg<TArg> : ExchangeHandleBase<MessageCallback<TArg>> where TArg : notnull
{
    private readonly Dictionary<TArg, List<MessageCallback<TArg>>> m_boundCallbackArgSubscribers = [];

    public void SubscribeToMessage(TArg value, MessageCallback<TArg> subscriber)
    {
        if (!m_boundCallbackArgSubscribers.TryGetValue(value, out List<MessageCallback<TArg>>? subscribers))
        {
            m_boundCallbackArgSubscribers.Add(value, subscribers = []);
        }
        Subscribe(subscribers, subscriber);
    }

    public bool UnsubscribeFromMessage(TArg value, MessageCallback<TArg> subscriber) => m_boundCallbackArgSubscribers.GetValueOrDefault(value)?.Remove(subscriber) == true;

    /// <summary>Calls those who hear everything, and then those who wait for this value.</summary>
    public void PublishMessage(TArg argument, MessageBroadcastType messageType = MessageBroadcastType.Both)
    {
        List<MessageCallback<TArg>>? bound = messageType.HasFlag(MessageBroadcastType.Bound) ? m_boundCallbackArgSubscribers.GetValueOrDefault(argument) : null;
        for (int i = 0; messageType.HasFlag(MessageBroadcastType.Unbound) && i < Callbacks.Count; i++)
        {
            Callbacks[i](ref argument);
        }
        for (int i = 0; i < bound?.Count; i++)
        {
            bound[i](ref argument);
        }
    }

    public override void Invalidate()
    {
        base.Invalidate();
        m_boundCallbackArgSubscribers.Clear();
    }
}

/// <summary>A message whose publisher waits until all subscribers have finished, or for some time.</summary>
public sealed class ExchangeHandleWithCompletion<TArg> : ExchangeHandleBase<MessageCallbackWithCompletion<TArg>>
{
    private readonly HashSet<Publication> m_inProgress = [];

    /// <summary>Calls the subscribers. The end is reported once: when all have finished, or after so many milliseconds; a negative time waits for ever.</summary>
    public void PublishMessage(TArg argument, Action finishedCallback, int timeoutMs = -1)
    {
        int count = Callbacks.Count;
        if (count == 0)
        {
            finishedCallback();
            return;
        }
        var publication = new Publication(count, finishedCallback, m_inProgress);
        for (int i = 0; i < count && i < Callbacks.Count; i++)
        {
            Callbacks[i](ref argument, publication.OnSubscriberFinished);
        }
        if (timeoutMs == 0)
        {
            publication.Complete();
        }
        else if (timeoutMs > 0 && !publication.IsComplete)
        {
            RoutineUtils.RunRoutine(Timeout(publication, timeoutMs / 1000f));
        }
    }

    /// <summary>Publications that are under way end without a word.</summary>
    public override void Invalidate()
    {
        base.Invalidate();
        foreach (Publication publication in m_inProgress)
        {
            publication.IsComplete = true;
        }
        m_inProgress.Clear();
    }

    private static System.Collections.IEnumerator Timeout(Publication publication, float seconds)
    {
        yield return new WaitForRealSeconds(seconds);
        publication.Complete();
    }

    private sealed class Publication
    {
        private readonly Action m_finishedCallback;
        private readonly HashSet<Publication> m_inProgress;
        private int m_unfinished;

        public Publication(int subscriberCount, Action finishedCallback, HashSet<Publication> inProgress)
        {
            (m_unfinished, m_finishedCallback, m_inProgress) = (subscriberCount, finishedCallback, inProgress);
            inProgress.Add(this);
        }

        public bool IsComplete { get; set; }

        public void OnSubscriberFinished()
        {
            if (--m_unfinished == 0)
            {
                Complete();
            }
        }

        public void Complete()
        {
            if (!IsComplete)
            {
                IsComplete = true;
                m_inProgress.Remove(this);
                m_finishedCallback();
            }
        }
    }
}
