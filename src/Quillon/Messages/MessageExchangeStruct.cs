/*
 * Uses typeof(TData) as the message and TData as the single argument, so subscribers and
 * publishers need agree on nothing but the struct.
 */
namespace Quillon;

/// <summary>Messages that are told apart by the type of what they carry.</summary>
public class MessageExchangeStruct : MessageExchangeBase<Type>
{
    public ExchangeHandle<TData> GetExchangeHandle<TData>() where TData : struct => GetExchangeHandleInternal<ExchangeHandle<TData>>(typeof(TData));

    public SubscribeHandle<MessageCallback<TData>> SubscribeToMessage<TData>(MessageCallback<TData> callback) where TData : struct
    {
        GetExchangeHandle<TData>().SubscribeToMessage(callback);
        return new SubscribeHandle<MessageCallback<TData>>(callback);
    }

    public bool UnsubscribeFromMessage<TData>(MessageCallback<TData> callback) where TData : struct => GetExchangeHandle<TData>().UnsubscribeFromMessage(callback);

    /// <summary>
    /// The reference is to this method's own copy: subscribers see each other's changes, the
    /// publisher does not.
    /// </summary>
    public void PublishMessage<TData>(TData data = default) where TData : struct => GetExchangeHandle<TData>().PublishMessage(ref data);
}
