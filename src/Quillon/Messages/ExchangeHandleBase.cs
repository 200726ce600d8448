namespace Quillon;

/// <summary>The subscribers of one message, in the order in which they came. One may stand there more than once.</summary>
public abstract class ExchangeHandleBase<TCallback> : IExchangeHandle where TCallback : Delegate
{
    private readonly List<TCallback> m_subscribers = [];

    public bool Valid { get; private set; } = true;

    public IReadOnlyList<TCallback> Subscribers => m_subscribers;

    public void SubscribeToMessage(TCallback subscriber) => Subscribe(m_subscribers, subscriber);

    public bool UnsubscribeFromMessage(TCallback subscriber) => m_subscribers.Remove(subscriber);

    public virtual void Invalidate()
    {
        m_subscribers.Clear();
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

    /// <summary>Passes through those who are subscribed now, as far as they still are when their turn comes.</summary>
    protected Round EachSubscriber() => new(m_subscribers);

    protected struct Round(List<TCallback> subscribers)
    {
        private readonly int m_count = subscribers.Count;

        public int Place { get; private set; } = -1;

        public readonly TCallback Current => subscribers[Place];

        public readonly Round GetEnumerator() => this;

        public bool MoveNext() => ++Place < m_count && Place < subscribers.Count;
    }
}
