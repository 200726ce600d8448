/*
 * Calls subscribers one after another on the publisher's own stack, in the order in which they
 * subscribed, for zero to five arguments. The classes take their list and their Round from
 * ExchangeHandleBase and differ chiefly in the shape of the callback. Arguments go by reference
 * from one subscriber to the next, and an exception from one ends the publication.
 */
namespace Quillon;

/// <summary>A message with so many arguments. Publishing calls those who are subscribed at that moment.</summary>
public sealed class ExchangeHandle : ExchangeHandleBase<MessageCallback>
{
    public void PublishMessage()
    {
        // Those who subscribe during the round are not called, as Round fixes its count at the
        // start.
        foreach (MessageCallback subscriber in EachSubscriber())
        {
            subscriber();
        }
    }
}

public sealed class ExchangeHandle<T1> : ExchangeHandleBase<MessageCallback<T1>>
{
    public void PublishMessage(ref T1 arg1)
    {
        foreach (MessageCallback<T1> subscriber in EachSubscriber())
        {
            subscriber(ref arg1);
        }
    }
}

public sealed class ExchangeHandle<T1, T2> : ExchangeHandleBase<MessageCallback<T1, T2>>
{
    public void PublishMessage(ref T1 arg1, ref T2 arg2)
    {
        foreach (MessageCallback<T1, T2> subscriber in EachSubscriber())
        {
            subscriber(ref arg1, ref arg2);
        }
    }
}

public sealed class ExchangeHandle<T1, T2, T3> : ExchangeHandleBase<MessageCallback<T1, T2, T3>>
{
    public void PublishMessage(ref T1 arg1, ref T2 arg2, ref T3 arg3)
    {
        foreach (MessageCallback<T1, T2, T3> subscriber in EachSubscriber())
        {
            subscriber(ref arg1, ref arg2, ref arg3);
        }
    }
}

public sealed class ExchangeHandle<T1, T2, T3, T4> : ExchangeHandleBase<MessageCallback<T1, T2, T3, T4>>
{
    /// <summary>The publisher keeps its fourth argument as it is.</summary>
    public void PublishMessage(ref T1 arg1, ref T2 arg2, ref T3 arg3, T4 arg4)
    {
        foreach (MessageCallback<T1, T2, T3, T4> subscriber in EachSubscriber())
        {
            // The reference is to this method's own copy: with 4 passed in and raised to 5 by the
            // first subscriber, the second sees 5 and the publisher still has 4.
            subscriber(ref arg1, ref arg2, ref arg3, ref arg4);
        }
    }
}

public sealed class ExchangeHandle<T1, T2, T3, T4, T5> : ExchangeHandleBase<MessageCallback<T1, T2, T3, T4, T5>>
{
    public void PublishMessage(ref T1 arg1, ref T2 arg2, ref T3 arg3, ref T4 arg4, ref T5 arg5)
    {
        foreach (MessageCallback<T1, T2, T3, T4, T5> subscriber in EachSubscriber())
        {
            subscriber(ref arg1, ref arg2, ref arg3, ref arg4, ref arg5);
        }
    }
}
