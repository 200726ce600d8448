/*
 * Routes subscribing, unsubscribing and publishing to the handle that belongs to a message and a
 * set of argument types. The overloads find it through GetExchangeHandle, which has
 * MessageExchangeBase look it up or make it. Subscriber and publisher therefore meet only if their
 * messages are equal and their argument types are the same in number, kind and order. A
 * publication with other types goes to a different handle and raises no error.
 */
namespace Quillon;

/// <summary>Messages with up to five arguments. Subscribers hear those publications alone that bring what they take.</summary>
public class MessageExchange<T> : MessageExchangeBase<T> where T : notnull
{
    /// <summary>
    /// A handle can be kept to spare the lookup, but only until OnShutdown: after that it has no
    /// subscribers and refuses new ones, and asking again gives a fresh one.
    /// </summary>
    public ExchangeHandle GetExchangeHandle(T message) => GetExchangeHandleInternal<ExchangeHandle>(message);

    /// <summary>
    /// The argument types are part of the key: for one message, asking with int and with long gives
    /// two handles with separate subscribers.
    /// </summary>
    public ExchangeHandle<T1> GetExchangeHandle<T1>(T message) => GetExchangeHandleInternal<ExchangeHandle<T1>>(message);

    public ExchangeHandle<T1, T2> GetExchangeHandle<T1, T2>(T message) => GetExchangeHandleInternal<ExchangeHandle<T1, T2>>(message);

    public ExchangeHandle<T1, T2, T3> GetExchangeHandle<T1, T2, T3>(T message) => GetExchangeHandleInternal<ExchangeHandle<T1, T2, T3>>(message);

    public ExchangeHandle<T1, T2, T3, T4> GetExchangeHandle<T1, T2, T3, T4>(T message) => GetExchangeHandleInternal<ExchangeHandle<T1, T2, T3, T4>>(message);

    public ExchangeHandle<T1, T2, T3, T4, T5> GetExchangeHandle<T1, T2, T3, T4, T5>(T message) => GetExchangeHandleInternal<ExchangeHandle<T1, T2, T3, T4, T5>>(message);

    public SubscribeHandle<MessageCallback> SubscribeToMessage(T message, MessageCallback callback)
    {
        // Nothing checks for duplicates: a callback subscribed twice is called twice and needs two
        // unsubscriptions.
        GetExchangeHandle(message).SubscribeToMessage(callback);
        return new SubscribeHandle<MessageCallback>(callback);
    }

    public SubscribeHandle<MessageCallback<T1>> SubscribeToMessage<T1>(T message, MessageCallback<T1> callback)
    {
        GetExchangeHandle<T1>(message).SubscribeToMessage(callback);
        return new SubscribeHandle<MessageCallback<T1>>(callback);
    }

    public SubscribeHandle<MessageCallback<T1, T2>> SubscribeToMessage<T1, T2>(T message, MessageCallback<T1, T2> callback)
    {
        GetExchangeHandle<T1, T2>(message).SubscribeToMessage(callback);
        return new SubscribeHandle<MessageCallback<T1, T2>>(callback);
    }

    public SubscribeHandle<MessageCallback<T1, T2, T3>> SubscribeToMessage<T1, T2, T3>(T message, MessageCallback<T1, T2, T3> callback)
    {
        GetExchangeHandle<T1, T2, T3>(message).SubscribeToMessage(callback);
        return new SubscribeHandle<MessageCallback<T1, T2, T3>>(callback);
    }

    public SubscribeHandle<MessageCallback<T1, T2, T3, T4>> SubscribeToMessage<T1, T2, T3, T4>(T message, MessageCallback<T1, T2, T3, T4> callback)
    {
        GetExchangeHandle<T1, T2, T3, T4>(message).SubscribeToMessage(callback);
        return new SubscribeHandle<MessageCallback<T1, T2, T3, T4>>(callback);
    }

    public SubscribeHandle<MessageCallback<T1, T2, T3, T4, T5>> SubscribeToMessage<T1, T2, T3, T4, T5>(T message, MessageCallback<T1, T2, T3, T4, T5> callback)
    {
        GetExchangeHandle<T1, T2, T3, T4, T5>(message).SubscribeToMessage(callback);
        return new SubscribeHandle<MessageCallback<T1, T2, T3, T4, T5>>(callback);
    }

    /// <summary>
    /// True if a subscription was removed. Delegates are equal by method and target, so a new
    /// delegate over the same method of the same object serves too; a lambda written out a second
    /// time does not.
    /// </summary>
    public bool UnsubscribeFromMessage(T message, MessageCallback callback) => GetExchangeHandle(message).UnsubscribeFromMessage(callback);

    public bool UnsubscribeFromMessage<T1>(T message, MessageCallback<T1> callback) => GetExchangeHandle<T1>(message).UnsubscribeFromMessage(callback);

    public bool UnsubscribeFromMessage<T1, T2>(T message, MessageCallback<T1, T2> callback) => GetExchangeHandle<T1, T2>(message).UnsubscribeFromMessage(callback);

    public bool UnsubscribeFromMessage<T1, T2, T3>(T message, MessageCallback<T1, T2, T3> callback) => GetExchangeHandle<T1, T2, T3>(message).UnsubscribeFromMessage(callback);

    public bool UnsubscribeFromMessage<T1, T2, T3, T4>(T message, MessageCallback<T1, T2, T3, T4> callback) => GetExchangeHandle<T1, T2, T3, T4>(message).UnsubscribeFromMessage(callback);

    public bool UnsubscribeFromMessage<T1, T2, T3, T4, T5>(T message, MessageCallback<T1, T2, T3, T4, T5> callback) => GetExchangeHandle<T1, T2, T3, T4, T5>(message).UnsubscribeFromMessage(callback);

    /// <summary>
    /// A message nobody has asked for yet gets an empty handle here, and nobody is called.
    /// </summary>
    public void PublishMessage(T message) => GetExchangeHandle(message).PublishMessage();

    /// <summary>
    /// A ref argument must match T1 exactly, so an int variable reaches subscribers that take a ref
    /// int and not those that take a ref long.
    /// </summary>
    public void PublishMessage<T1>(T message, ref T1 arg1) => GetExchangeHandle<T1>(message).PublishMessage(ref arg1);

    public void PublishMessage<T1, T2>(T message, ref T1 arg1, ref T2 arg2) => GetExchangeHandle<T1, T2>(message).PublishMessage(ref arg1, ref arg2);

    public void PublishMessage<T1, T2, T3>(T message, ref T1 arg1, ref T2 arg2, ref T3 arg3) => GetExchangeHandle<T1, T2, T3>(message).PublishMessage(ref arg1, ref arg2, ref arg3);

    /// <summary>
    /// Here arg4 comes by value, so unlike the other three, changes to it do not return to the
    /// caller.
    /// </summary>
    public void PublishMessage<T1, T2, T3, T4>(T message, ref T1 arg1, ref T2 arg2, ref T3 arg3, T4 arg4) => GetExchangeHandle<T1, T2, T3, T4>(message).PublishMessage(ref arg1, ref arg2, ref arg3, arg4);

    public void PublishMessage<T1, T2, T3, T4, T5>(T message, ref T1 arg1, ref T2 arg2, ref T3 arg3, ref T4 arg4, ref T5 arg5) => GetExchangeHandle<T1, T2, T3, T4, T5>(message).PublishMessage(ref arg1, ref arg2, ref arg3, ref arg4, ref arg5);
}
