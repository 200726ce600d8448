namespace Quillon;

/// <summary>A poolable component that wants to know its pool.</summary>
public interface IPoolableLink<T>
{
    bool LinkToPool(IPool<T> pool);

    /// <summary>Gives the instance back to its pool; false when it has none.</summary>
    bool ReleaseToPool();
}
