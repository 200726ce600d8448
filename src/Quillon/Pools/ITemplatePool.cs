namespace Quillon;

/// <summary>What a pool hands out, whatever its template is.</summary>
public interface PooledTemplate
{
    /// <summary>The instance's place in its pool, or -1 when it belongs to none.</summary>
    int Index { get; }
}

/// <summary>An instance that a pool handed out; without an instance when the pool was empty.</summary>
public readonly record struct PooledTemplate<T>(int Index, T? Instance) : PooledTemplate where T : Component;

/// <summary>A pool of any template.</summary>
public interface ITemplatePool
{
    TemplatePoolType? ObjectPoolType { get; }

    string Name { get; }

    /// <summary>Whether somebody had to do without an instance.</summary>
    bool HasOverflowed { get; }

    int UsedObjects { get; }

    int MaxObjects { get; }

    /// <summary>The most that were out at once.</summary>
    int MaxUsedObjects { get; }

    /// <summary>Hands out an instance where this object is, in its size.</summary>
    PooledTemplate SpawnInstance(Transform root);

    void DespawnInstance(PooledTemplate? instance);
}
