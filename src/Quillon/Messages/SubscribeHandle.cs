namespace Quillon;

/// <summary>Stands for a subscription: the callback that was subscribed.</summary>
public readonly record struct SubscribeHandle<T>(T Callback)
{
    public static implicit operator T(SubscribeHandle<T> handle) => handle.Callback;
}

/// <summary>Stands for a subscription to one value of the argument.</summary>
public readonly record struct SubscribeHandleBoundCallbackArg<T>(MessageCallback<T> Callback, T Object)
{
    public static implicit operator MessageCallback<T>(SubscribeHandleBoundCallbackArg<T> handle) => handle.Callback;

    public static implicit operator T(SubscribeHandleBoundCallbackArg<T> handle) => handle.Object;
}
