/*
 * Publishes to subscribers that may finish later, and tells the publisher once.
 * TryGetCompletionData opens the publication, the round hands each subscriber a callback for its
 * place, and RunTimeout starts the clock last. The variants differ only in the number of arguments
 * passed by reference. These references serve during the call itself: a subscriber that finishes
 * later has only its Action to report with, so it must change arguments before it returns.
 */
namespace Quillon;

/// <summary>A message whose publisher hears once that all subscribers have finished, or that so many milliseconds are over. A negative time waits for ever.</summary>
public sealed class ExchangeHandleWithCompletion : ExchangeHandleWithCompletionBase<MessageCallbackWithCompletion>
{
    public void PublishMessage(Action finishedCallback, int timeoutMs = -1)
    {
        // False means that nobody is subscribed, as after Invalidate, and that finishedCallback
        // has run already.
        if (TryGetCompletionData(finishedCallback, out ICompletionData? data))
        {
            // A plain loop rather than foreach, since Place is needed beside Current to tell the
            // completion data who reports.
            for (Round round = EachSubscriber(); round.MoveNext();)
            {
                round.Current(data.GetSubscriberCompletedCallback(round.Place));
            }
            // Comes after the round so that a timeout of 0 cannot strike before the subscribers
            // are called. If all of them finished during the round, it returns at once.
            data.RunTimeout(timeoutMs);
        }
    }
}

public sealed class ExchangeHandleWithCompletion<T1> : ExchangeHandleWithCompletionBase<MessageCallbackWithCompletion<T1>>
{
    public void PublishMessage(ref T1 arg1, Action finishedCallback, int timeoutMs = -1)
    {
        if (TryGetCompletionData(finishedCallback, out ICompletionData? data))
        {
            for (Round round = EachSubscriber(); round.MoveNext();)
            {
                round.Current(ref arg1, data.GetSubscriberCompletedCallback(round.Place));
            }
            // The time counts from here, so what subscribers spend inside the loop is not part of
            // timeoutMs.
            data.RunTimeout(timeoutMs);
        }
    }
}

public sealed class ExchangeHandleWithCompletion<T1, T2> : ExchangeHandleWithCompletionBase<MessageCallbackWithCompletion<T1, T2>>
{
    public void PublishMessage(ref T1 arg1, ref T2 arg2, Action finishedCallback, int timeoutMs = -1)
    {
        if (TryGetCompletionData(finishedCallback, out ICompletionData? data))
        {
            for (Round round = EachSubscriber(); round.MoveNext();)
            {
                round.Current(ref arg1, ref arg2, data.GetSubscriberCompletedCallback(round.Place));
            }
            data.RunTimeout(timeoutMs);
        }
    }
}

public sealed class ExchangeHandleWithCompletion<T1, T2, T3> : ExchangeHandleWithCompletionBase<MessageCallbackWithCompletion<T1, T2, T3>>
{
    public void PublishMessage(ref T1 arg1, ref T2 arg2, ref T3 arg3, Action finishedCallback, int timeoutMs = -1)
    {
        if (TryGetCompletionData(finishedCallback, out ICompletionData? data))
        {
            for (Round round = EachSubscriber(); round.MoveNext();)
            {
                // A subscriber may report before it returns; if its report is the last one
                // outstanding, finishedCallback runs inside this call.
                round.Current(ref arg1, ref arg2, ref arg3, data.GetSubscriberCompletedCallback(round.Place));
            }
            data.RunTimeout(timeoutMs);
        }
    }
}

public sealed class ExchangeHandleWithCompletion<T1, T2, T3, T4> : ExchangeHandleWithCompletionBase<MessageCallbackWithCompletion<T1, T2, T3, T4>>
{
    public void PublishMessage(ref T1 arg1, ref T2 arg2, ref T3 arg3, ref T4 arg4, Action finishedCallback, int timeoutMs = -1)
    {
        if (TryGetCompletionData(finishedCallback, out ICompletionData? data))
        {
            for (Round round = EachSubscriber(); round.MoveNext();)
            {
                round.Current(ref arg1, ref arg2, ref arg3, ref arg4, data.GetSubscriberCompletedCallback(round.Place));
            }
            data.RunTimeout(timeoutMs);
        }
    }
}

public sealed class ExchangeHandleWithCompletion<T1, T2, T3, T4, T5> : ExchangeHandleWithCompletionBase<MessageCallbackWithCompletion<T1, T2, T3, T4, T5>>
{
    public void PublishMessage(ref T1 arg1, ref T2 arg2, ref T3 arg3, ref T4 arg4, ref T5 arg5, Action finishedCallback, int timeoutMs = -1)
    {
        if (TryGetCompletionData(finishedCallback, out ICompletionData? data))
        {
            for (Round round = EachSubscriber(); round.MoveNext();)
            {
                round.Current(ref arg1, ref arg2, ref arg3, ref arg4, ref arg5, data.GetSubscriberCompletedCallback(round.Place));
            }
            // With a positive time this returns while the delay is still running, so the publisher
            // is not blocked.
            data.RunTimeout(timeoutMs);
        }
    }
}
