using System.Text;

namespace Quillon;

/// <summary>A node of a JSON document in memory. Nodes come from pools: whoever built or decoded a document releases its root.</summary>
public interface IJsonObject
{
    /// <summary>Appends the node's text; false when a part of it has none.</summary>
    bool Encode(StringBuilder text);

    /// <summary>A deep copy from the pools.</summary>
    IJsonObject Clone();

    /// <summary>Gives the node and everything in it back.</summary>
    void Release();
}

/// <summary>The pool that each kind of node has.</summary>
public abstract class JSONObjectPooled<T> : IJsonObject where T : JSONObjectPooled<T>, new()
{
    /// <summary>An empty node.</summary>
    public static T Spawn()
    {
        if (!ObjectPool<T>.IsInitialised)
        {
            ObjectPool<T>.InitialisePool(JSONHelper.GetPoolSizeForType(typeof(T)));
        }
        T node = ObjectPool<T>.Spawn();
        node.Reset();
        return node;
    }

    /// <summary>Writes the node's public fields and properties, unless it has a text of its own.</summary>
    public virtual bool Encode(StringBuilder text) => JSONSerializer.SerializeRecord(this, text);

    public abstract IJsonObject Clone();

    public virtual void Release() => ObjectPool<T>.Despawn((T)this);

    /// <summary>Forgets what the node held when it was last in use.</summary>
    protected virtual void Reset()
    {
    }
}
