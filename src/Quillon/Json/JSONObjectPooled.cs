using System.Text;

namespace Quillon;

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
