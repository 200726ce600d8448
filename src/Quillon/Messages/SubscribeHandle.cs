namespace Quillon;

/// <summary>Stands for a subscription: the callback that was subscribed.</summary>
public readonly record struct SubscribeHandle<T>(T Callback)
{
    public static implicit operator T(SubscribeHandle<T> handle) => handle.Callback;
}
