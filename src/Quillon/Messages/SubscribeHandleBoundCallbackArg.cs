namespace Quillon;

/// <summary>Stands for a subscription to one value of the argument.</summary>
public readonly record struct SubscribeHandleBoundCallbackArg<T>(MessageCallback<T> Callback, T Object)
{
    public static implicit operator MessageCallback<T>(SubscribeHandleBoundCallbackArg<T> handle) => handle.Callback;

    public static implicit operator T(SubscribeHandleBoundCallbackArg<T> handle) => handle.Object;
}
