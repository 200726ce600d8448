namespace Quillon;

/// <summary>What a pool hands out, whatever its template is.</summary>
public interface PooledTemplate
{
    /// <summary>The instance's place in its pool, or -1 when it belongs to none.</summary>
    int Index { get; }
}

/// <summary>An instance that a pool handed out; without an instance when the pool was empty.</summary>
public readonly record struct PooledTemplate<T>(int Index, T? Instance) : PooledTemplate where T : Component;
