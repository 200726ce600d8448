/*
 * Keeps two kinds of handle for a message: one without an argument and one for each argument type.
 * The latter holds a list of those who hear every value and a list per bound value, and publishing
 * calls the first before the second. Publishing without an argument reaches only the callbacks
 * that take none, and publishing with one does not reach those.
 */
namespace Quillon;

/// <summary>Messages with an argument, such as the button that was pressed. Subscribers hear every value of it, or the one to which they bind themselves.</summary>
public class MessageExchangeBoundCallbackArg<T> : MessageExchangeBase<T> where T : notnull
{
    public ExchangeHandle GetExchangeHandle(T message) => GetExchangeHandleInternal<ExchangeHandle>(message);

    public ExchangeHandleBoundCallbackArg<TArg> GetExchangeHandle<TArg>(T message) where TArg : notnull => GetExchangeHandleInternal<ExchangeHandleBoundCallbackArg<TArg>>(message);

    public SubscribeHandle<MessageCallback> SubscribeToMessage(T message, MessageCallback callback)
    {
        GetExchangeHandle(message).SubscribeToMessage(callback);
        return new SubscribeHandle<MessageCallback>(callback);
    }

    public SubscribeHandle<MessageCallback<TArg>> SubscribeToMessage<TArg>(T message, MessageCallback<TArg> callback) where TArg : notnull
    {
        GetExchangeHandle<TArg>(message).SubscribeToMessage(callback);
        return new SubscribeHandle<MessageCallback<TArg>>(callback);
    }

    /// <summary>Hears the message with this value alone.</summary>
    public SubscribeHandleBoundCallbackArg<TArg> SubscribeToMessage<TArg>(T message, TArg obj, MessageCallback<TArg> callback) where TArg : notnull
    {
        // Values are compared as dictionary keys, so an equal obj serves for unsubscribing and
        // publishing, not just the same object.
        GetExchangeHandle<TArg>(message).SubscribeToMessage(obj, callback);
        return new SubscribeHandleBoundCallbackArg<TArg>(callback, obj);
    }

    public bool UnsubscribeFromMessage(T message, MessageCallback callback) => GetExchangeHandle(message).UnsubscribeFromMessage(callback);

    /// <summary>
    /// Removes from the list for every value; a callback bound to one value stays.
    /// </summary>
    public bool UnsubscribeFromMessage<TArg>(T message, MessageCallback<TArg> callback) where TArg : notnull =>
        GetExchangeHandle<TArg>(message).UnsubscribeFromMessage(callback);

    /// <summary>
    /// False as well if nobody has bound to obj.
    /// </summary>
    public bool UnsubscribeFromMessage<TArg>(T message, TArg obj, MessageCallback<TArg> callback) where TArg : notnull =>
        GetExchangeHandle<TArg>(message).UnsubscribeFromMessage(obj, callback);

    public bool UnsubscribeFromMessage<TArg>(T message, SubscribeHandleBoundCallbackArg<TArg> subscribeHandle) where TArg : notnull =>
        UnsubscribeFromMessage(message, subscribeHandle.Object, subscribeHandle.Callback);

    public void PublishMessage(T message) => GetExchangeHandle(message).PublishMessage();

    /// <summary>
    /// With Both, a callback subscribed for every value and also for obj is called twice.
    /// </summary>
    public void PublishMessage<TArg>(T message, TArg obj, MessageBroadcastType messageType = MessageBroadcastType.Both) where TArg : notnull =>
        GetExchangeHandle<TArg>(message).PublishMessage(obj, messageType);
}
