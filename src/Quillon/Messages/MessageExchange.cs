namespace Quillon;

/// <summary>
/// Messages between those who do not know each other. A message is a value; its subscribers with an argument, without one, and with
/// a completion do not hear one another's publications.
/// </summary>
public class MessageExchange<T> : ISystem where T : notnull
{
    private readonly Dictionary<(T Message, Type HandleType), IExchangeHandle> m_handles = [];

    public MessageExchange() => ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, OnShutdown);

    public ExchangeHandle GetExchangeHandle(T message) => Fetch<ExchangeHandle>(message);

    public ExchangeHandleBoundCallbackArg<TArg> GetExchangeHandle<TArg>(T message) where TArg : notnull => Fetch<ExchangeHandleBoundCallbackArg<TArg>>(message);

    public ExchangeHandleWithCompletion<TArg> GetCompletionHandle<TArg>(T message) => Fetch<ExchangeHandleWithCompletion<TArg>>(message);

    public void SubscribeToMessage(T message, MessageCallback callback) => GetExchangeHandle(message).SubscribeToMessage(callback);

    public void SubscribeToMessage<TArg>(T message, MessageCallback<TArg> callback) where TArg : notnull => GetExchangeHandle<TArg>(message).SubscribeToMessage(callback);

    /// <summary>Hears the message only with this value.</summary>
    public void SubscribeToMessage<TArg>(T message, TArg value, MessageCallback<TArg> callback) where TArg : notnull =>
        GetExchangeHandle<TArg>(message).SubscribeToMessage(value, callback);

    public bool UnsubscribeFromMessage(T message, MessageCallback callback) => GetExchangeHandle(message).UnsubscribeFromMessage(callback);

    public bool UnsubscribeFromMessage<TArg>(T message, MessageCallback<TArg> callback) where TArg : notnull =>
        GetExchangeHandle<TArg>(message).UnsubscribeFromMessage(callback);

    public bool UnsubscribeFromMessage<TArg>(T message, TArg value, MessageCallback<TArg> callback) where TArg : notnull =>
        GetExchangeHandle<TArg>(message).UnsubscribeFromMessage(value, callback);

    public void PublishMessage(T message) => GetExchangeHandle(message).PublishMessage();

    public void PublishMessage<TArg>(T message, TArg value, MessageBroadcastType messageType = MessageBroadcastType.Both) where TArg : notnull =>
        GetExchangeHandle<TArg>(message).PublishMessage(value, messageType);

    /// <summary>Sends all subscribers away; the exchange can be used again afterwards, with new handles.</summary>
    protected virtual void OnShutdown(object? context)
    {
        foreach (IExchangeHandle handle in m_handles.Values)
        {
            handle.Invalidate();
        }
        m_handles.Clear();
    }

    private THandle Fetch<THandle>(T message) where THandle : class, IExchangeHandle, new()
    {
        if (!m_handles.TryGetValue((message, typeof(THandle)), out IExchangeHandle? handle))
        {
            m_handles.Add((message, typeof(THandle)), handle = new THandle());
        }
        return (THandle)handle;
    }
}

/// <summary>Messages that are told apart by the type of what they carry.</summary>
public sealed class MessageExchangeStruct : MessageExchange<Type>
{
    public void SubscribeToMessage<TData>(MessageCallback<TData> callback) where TData : struct => SubscribeToMessage(typeof(TData), callback);

    public bool UnsubscribeFromMessage<TData>(MessageCallback<TData> callback) where TData : struct => UnsubscribeFromMessage(typeof(TData), callback);

    public void PublishMessage<TData>(TData data = default) where TData : struct => PublishMessage(typeof(TData), data);
}
