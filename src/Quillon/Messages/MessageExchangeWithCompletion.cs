/*
 * Gives a message handles whose publisher is called back when the work is finished, with zero to
 * five arguments. Each call looks up the handle by message and argument types and passes on to it;
 * the counting and the timeout live in the handle and its completion data. Every lookup goes
 * through the override of GetExchangeHandleInternal, which switches on the debug information if
 * the exchange was built with it. A shutdown ends waiting publications without calling their
 * publishers.
 */
namespace Quillon;

/// <summary>Messages whose publishers wait until all subscribers have finished, or for some time.</summary>
/// <param name="includeDebugInformation">Whether the log tells who did not finish in time.</param>
public class MessageExchangeWithCompletion<T>(bool includeDebugInformation) : MessageExchangeBase<T> where T : notnull
{
    /// <summary>
    /// Without debug information, the subscribers of a publication share one callback, and a
    /// timeout passes without a log entry.
    /// </summary>
    public MessageExchangeWithCompletion() : this(false)
    {
    }

    /// <summary>
    /// A message object other than a text is held weakly: while somebody keeps it, the same handle
    /// comes back until OnShutdown; once it is collected, an equal object gets a new handle.
    /// </summary>
    public ExchangeHandleWithCompletion GetExchangeHandle(T message) => GetExchangeHandleInternal<ExchangeHandleWithCompletion>(message);

    public ExchangeHandleWithCompletion<T1> GetExchangeHandle<T1>(T message) => GetExchangeHandleInternal<ExchangeHandleWithCompletion<T1>>(message);

    public ExchangeHandleWithCompletion<T1, T2> GetExchangeHandle<T1, T2>(T message) => GetExchangeHandleInternal<ExchangeHandleWithCompletion<T1, T2>>(message);

    public ExchangeHandleWithCompletion<T1, T2, T3> GetExchangeHandle<T1, T2, T3>(T message) => GetExchangeHandleInternal<ExchangeHandleWithCompletion<T1, T2, T3>>(message);

    public ExchangeHandleWithCompletion<T1, T2, T3, T4> GetExchangeHandle<T1, T2, T3, T4>(T message) => GetExchangeHandleInternal<ExchangeHandleWithCompletion<T1, T2, T3, T4>>(message);

    public ExchangeHandleWithCompletion<T1, T2, T3, T4, T5> GetExchangeHandle<T1, T2, T3, T4, T5>(T message) => GetExchangeHandleInternal<ExchangeHandleWithCompletion<T1, T2, T3, T4, T5>>(message);

    /// <summary>
    /// The callback must call the Action it receives once its work is done, be it before returning
    /// or later; otherwise the publisher waits for the timeout, or for ever if that is negative.
    /// </summary>
    public SubscribeHandle<MessageCallbackWithCompletion> SubscribeToMessage(T message, MessageCallbackWithCompletion completionCallback)
    {
        GetExchangeHandle(message).SubscribeToMessage(completionCallback);
        return new SubscribeHandle<MessageCallbackWithCompletion>(completionCallback);
    }

    public SubscribeHandle<MessageCallbackWithCompletion<T1>> SubscribeToMessage<T1>(T message, MessageCallbackWithCompletion<T1> completionCallback)
    {
        // Takes part in publications that begin afterwards; one already under way has its number
        // of subscribers fixed.
        GetExchangeHandle<T1>(message).SubscribeToMessage(completionCallback);
        return new SubscribeHandle<MessageCallbackWithCompletion<T1>>(completionCallback);
    }

    public SubscribeHandle<MessageCallbackWithCompletion<T1, T2>> SubscribeToMessage<T1, T2>(T message, MessageCallbackWithCompletion<T1, T2> completionCallback)
    {
        GetExchangeHandle<T1, T2>(message).SubscribeToMessage(completionCallback);
        return new SubscribeHandle<MessageCallbackWithCompletion<T1, T2>>(completionCallback);
    }

    public SubscribeHandle<MessageCallbackWithCompletion<T1, T2, T3>> SubscribeToMessage<T1, T2, T3>(T message, MessageCallbackWithCompletion<T1, T2, T3> completionCallback)
    {
        GetExchangeHandle<T1, T2, T3>(message).SubscribeToMessage(completionCallback);
        return new SubscribeHandle<MessageCallbackWithCompletion<T1, T2, T3>>(completionCallback);
    }

    public SubscribeHandle<MessageCallbackWithCompletion<T1, T2, T3, T4>> SubscribeToMessage<T1, T2, T3, T4>(T message, MessageCallbackWithCompletion<T1, T2, T3, T4> completionCallback)
    {
        GetExchangeHandle<T1, T2, T3, T4>(message).SubscribeToMessage(completionCallback);
        return new SubscribeHandle<MessageCallbackWithCompletion<T1, T2, T3, T4>>(completionCallback);
    }

    public SubscribeHandle<MessageCallbackWithCompletion<T1, T2, T3, T4, T5>> SubscribeToMessage<T1, T2, T3, T4, T5>(T message, MessageCallbackWithCompletion<T1, T2, T3, T4, T5> completionCallback)
    {
        GetExchangeHandle<T1, T2, T3, T4, T5>(message).SubscribeToMessage(completionCallback);
        return new SubscribeHandle<MessageCallbackWithCompletion<T1, T2, T3, T4, T5>>(completionCallback);
    }

    /// <summary>
    /// False if the callback was not subscribed under this message and these types. One call
    /// removes one subscription, the earliest that is equal.
    /// </summary>
    public bool UnsubscribeFromMessage(T message, MessageCallbackWithCompletion completionCallback) =>
        GetExchangeHandle(message).UnsubscribeFromMessage(completionCallback);

    public bool UnsubscribeFromMessage<T1>(T message, MessageCallbackWithCompletion<T1> completionCallback) =>
        GetExchangeHandle<T1>(message).UnsubscribeFromMessage(completionCallback);

    public bool UnsubscribeFromMessage<T1, T2>(T message, MessageCallbackWithCompletion<T1, T2> completionCallback) =>
        GetExchangeHandle<T1, T2>(message).UnsubscribeFromMessage(completionCallback);

    /// <summary>
    /// A publication under way still counts a subscriber that leaves after being called, and waits
    /// for its report.
    /// </summary>
    public bool UnsubscribeFromMessage<T1, T2, T3>(T message, MessageCallbackWithCompletion<T1, T2, T3> completionCallback) =>
        GetExchangeHandle<T1, T2, T3>(message).UnsubscribeFromMessage(completionCallback);

    public bool UnsubscribeFromMessage<T1, T2, T3, T4>(T message, MessageCallbackWithCompletion<T1, T2, T3, T4> completionCallback) =>
        GetExchangeHandle<T1, T2, T3, T4>(message).UnsubscribeFromMessage(completionCallback);

    public bool UnsubscribeFromMessage<T1, T2, T3, T4, T5>(T message, MessageCallbackWithCompletion<T1, T2, T3, T4, T5> completionCallback) =>
        GetExchangeHandle<T1, T2, T3, T4, T5>(message).UnsubscribeFromMessage(completionCallback);

    /// <summary>
    /// The completionCallback may run before this returns: without subscribers, if all finish
    /// during the round, or with a timeout of 0. Otherwise, with 200, it runs when the last one
    /// reports or about 200 ms after the round, whichever comes first, and a later report has no
    /// effect.
    /// </summary>
    public void PublishMessage(T message, Action completionCallback, int timeoutMs = -1) =>
        GetExchangeHandle(message).PublishMessage(completionCallback, timeoutMs);

    /// <summary>
    /// Changes that subscribers make to arg1 are there when this returns, without waiting for
    /// completionCallback.
    /// </summary>
    public void PublishMessage<T1>(T message, ref T1 arg1, Action completionCallback, int timeoutMs = -1) =>
        GetExchangeHandle<T1>(message).PublishMessage(ref arg1, completionCallback, timeoutMs);

    public void PublishMessage<T1, T2>(T message, ref T1 arg1, ref T2 arg2, Action completionCallback, int timeoutMs = -1) =>
        GetExchangeHandle<T1, T2>(message).PublishMessage(ref arg1, ref arg2, completionCallback, timeoutMs);

    public void PublishMessage<T1, T2, T3>(T message, ref T1 arg1, ref T2 arg2, ref T3 arg3, Action completionCallback, int timeoutMs = -1) =>
        GetExchangeHandle<T1, T2, T3>(message).PublishMessage(ref arg1, ref arg2, ref arg3, completionCallback, timeoutMs);

    public void PublishMessage<T1, T2, T3, T4>(T message, ref T1 arg1, ref T2 arg2, ref T3 arg3, ref T4 arg4, Action completionCallback, int timeoutMs = -1) =>
        GetExchangeHandle<T1, T2, T3, T4>(message).PublishMessage(ref arg1, ref arg2, ref arg3, ref arg4, completionCallback, timeoutMs);

    public void PublishMessage<T1, T2, T3, T4, T5>(T message, ref T1 arg1, ref T2 arg2, ref T3 arg3, ref T4 arg4, ref T5 arg5, Action completionCallback, int timeoutMs = -1) =>
        GetExchangeHandle<T1, T2, T3, T4, T5>(message).PublishMessage(ref arg1, ref arg2, ref arg3, ref arg4, ref arg5, completionCallback, timeoutMs);

    protected override THandle GetExchangeHandleInternal<THandle>(T message)
    {
        THandle handle = base.GetExchangeHandleInternal<THandle>(message);
        // Repeated at each lookup, as the base does not tell whether the handle is new; setting it
        // again changes nothing. It matters for publications begun afterwards, since the choice is
        // read when their completion data is made.
        if (includeDebugInformation)
        {
            (handle as ICompletionHandle)?.EnableDebugInformation(true);
        }
        return handle;
    }
}
