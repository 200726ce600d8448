namespace Quillon;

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
