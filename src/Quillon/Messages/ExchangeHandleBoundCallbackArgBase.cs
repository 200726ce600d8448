namespace Quillon;

/// <summary>The subscribers of a message who listen to every value of its argument, and those who listen to one value alone.</summary>
public abstract class ExchangeHandleBoundCallbackArgBase<TCallback, TArg> : ExchangeHandleBase<TCallback> where TCallback : Delegate where TArg : notnull
{
    private readonly Dictionary<TArg, List<TCallback>> m_boundCallbackArgSubscribers = [];

    public void SubscribeToMessage(TArg obj, TCallback subscriber) => Subscribe(BoundTo(obj), subscriber);

    public bool UnsubscribeFromMessage(TArg obj, TCallback subscriber) => m_boundCallbackArgSubscribers.GetValueOrDefault(obj)?.Remove(subscriber) == true;

    public IReadOnlyList<TCallback> SubscribersBoundCallbackArg(TArg obj) => BoundTo(obj);

    public override void Invalidate()
    {
        base.Invalidate();
        m_boundCallbackArgSubscribers.Clear();
    }

    /// <summary>The lists that a publication calls, in this order. Who joins one meanwhile is called too.</summary>
    protected (IReadOnlyList<TCallback> Unbound, IReadOnlyList<TCallback> Bound) GetSubscriberList(MessageBroadcastType messageBroadcastType, TArg obj) =>
        (messageBroadcastType.HasFlag(MessageBroadcastType.Unbound) ? Subscribers : [], messageBroadcastType.HasFlag(MessageBroadcastType.Bound) ? BoundTo(obj) : []);

    private List<TCallback> BoundTo(TArg obj)
    {
        if (!m_boundCallbackArgSubscribers.TryGetValue(obj, out List<TCallback>? subscribers))
        {
            m_boundCallbackArgSubscribers.Add(obj, subscribers = []);
        }
        return subscribers;
    }
}
