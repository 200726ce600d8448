namespace Quillon;

/// <summary>An exchange's view of its handles.</summary>
public interface IExchangeHandle
{
    bool Valid { get; }

    /// <summary>Sends the subscribers away, for good.</summary>
    void Invalidate();
}
