namespace Quillon;

/// <summary>Which subscribers a publication reaches: those that listen to every value, or to this one.</summary>
[Flags]
public enum MessageBroadcastType { Unbound = 1, Bound = 2, Both = 3 }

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

/// <summary>A message with one argument, to whose values subscribers may bind themselves.</summary>
public sealed class ExchangeHandleBoundCallbackArg<TArg> : ExchangeHandleBoundCallbackArgBase<MessageCallback<TArg>, TArg> where TArg : notnull
{
    /// <summary>Calls those who hear everything, and then those who wait for this value.</summary>
    public void PublishMessage(TArg obj, MessageBroadcastType messageType = MessageBroadcastType.Both)
    {
        (IReadOnlyList<MessageCallback<TArg>> unbound, IReadOnlyList<MessageCallback<TArg>> bound) = GetSubscriberList(messageType, obj);
        Call(unbound, ref obj);
        Call(bound, ref obj);
    }

    private static void Call(IReadOnlyList<MessageCallback<TArg>> subscribers, ref TArg obj)
    {
        for (int i = 0; i < subscribers.Count; i++)
        {
            subscribers[i](ref obj);
        }
    }
}
