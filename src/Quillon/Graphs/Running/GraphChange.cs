namespace Quillon.Graphs;

/// <summary>A user's step from one element of a graph to another. Whoever makes such a record gives it back, so that steps take no new memory.</summary>
public abstract class GraphChange<TSelf> : IDisposable where TSelf : GraphChange<TSelf>, new()
{
    /// <summary>How many records are made with the first one.</summary>
    public static int InitialObjectPoolSize { get; set; } = 40;

    /// <summary>The step that has caused this one, or null.</summary>
    public TSelf? ParentAction { get; private set; }

    public DateTime ActionTime { get; private set; }

    public object? Context { get; private set; }

    /// <summary>A record for use elsewhere, with its causes.</summary>
    public TSelf Clone()
    {
        TSelf copy = Take(ParentAction?.Clone(), Context, ActionTime);
        copy.CopyFrom((TSelf)this);
        return copy;
    }

    /// <summary>Gives the record back, its causes too if wanted.</summary>
    public void Destroy(bool destroyParents)
    {
        if (destroyParents)
        {
            ParentAction?.Destroy(true);
        }
        (ParentAction, Context) = (null, null);
        ObjectPool<TSelf>.Despawn((TSelf)this);
    }

    public void Dispose() => Destroy(destroyParents: false);

    protected static TSelf Take(TSelf? parentAction, object? context, DateTime actionTime)
    {
        ObjectPool<TSelf>.InitialisePool(InitialObjectPoolSize);
        TSelf taken = ObjectPool<TSelf>.Spawn();
        (taken.ParentAction, taken.Context, taken.ActionTime) = (parentAction, context, actionTime == default ? DateTime.Now : actionTime);
        return taken;
    }

    protected abstract void CopyFrom(TSelf other);
}
