namespace Quillon;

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
