namespace Quillon;

/// <summary>
/// Keeps instances of a template in the scene. Those that are out lie under an active object, the others under an inactive one.
/// What comes back moves there at the end of the frame, so that an instance which goes out again at once costs nothing.
/// </summary>
[ExecutionOrder(int.MaxValue)]
public partial class TemplatePool<T> : Component, ITemplatePool where T : Component
{
    /// <summary>Instances under one object at most.</summary>
    private const int BucketSize = 50;

    private readonly TemplatePoolType? m_objectPoolType = null;
    private readonly T? m_template = null;
    private readonly int m_initialObjectCount = 10;
    private readonly bool m_resizeWhenFull = false;
    private readonly SystemRef<TemplatePoolManager> m_templatePoolManagerRef = ProcessManager.GetSystemRef<TemplatePoolManager>();

    private readonly List<Slot> m_objects = [];
    private readonly Stack<Slot> m_freeInactiveObjects = [];
    private readonly Stack<Slot> m_freeActiveObjects = [];
    private readonly List<SceneObject> m_inactiveBuckets = [];
    private readonly List<SceneObject> m_activeBuckets = [];
    private TemplatePoolManager? m_templatePoolManager;
    private bool m_poolDestroyed;
    private bool m_isQuitting;

    public TemplatePoolType? ObjectPoolType => m_objectPoolType;

    public bool HasOverflowed { get; private set; }

    public int MaxUsedObjects { get; private set; }

    public int MaxObjects => m_objects.Count;

    public int PoolSize => m_objects.Count;

    public int FreeObjects => m_freeActiveObjects.Count + m_freeInactiveObjects.Count;

    public int UsedObjects => MaxObjects - FreeObjects;

    /// <summary>Whether <see cref="Spawned"/> and <see cref="Despawned"/> are called.</summary>
    public bool SpawnDespawnCallbackEnabled { get; set; }

    public bool Initialised { get; private set; }

    /// <summary>Bears what is free.</summary>
    public SceneObject InactiveObjects { get; private set; } = null!;

    /// <summary>Bears what is out.</summary>
    public SceneObject ActiveObjects { get; private set; } = null!;

    public bool HasFreeInstance() => FreeObjects > 0;

    public void MarkOverflow() => HasOverflowed = true;

    /// <summary>Hands out an instance, or nothing when all are out and the pool may not grow.</summary>
    public virtual PooledTemplate<T> SpawnInstance(Vector3 position, Quaternion rotation, Vector3 scale, float scaleMod = 1, UpdateSpawnedObjectCallback? callback = null)
    {
        if (!HasFreeInstance() && m_resizeWhenFull)
        {
            ExpandPool();
        }
        if (!m_freeActiveObjects.TryPop(out Slot? slot))
        {
            if (!m_freeInactiveObjects.TryPop(out slot))
            {
                return default;
            }
            slot.Entry.Instance!.Transform.SetParent(BucketOf(slot, m_activeBuckets));
        }
        slot.IsOut = true;
        Transform place = slot.Entry.Instance!.Transform;
        (place.Position, place.Rotation, place.LocalScale) = (position, rotation, scale * scaleMod);
        MaxUsedObjects = Math.Max(MaxUsedObjects, UsedObjects);
        if (SpawnDespawnCallbackEnabled)
        {
            Spawned(slot.Entry, callback);
        }
        return slot.Entry;
    }

    public virtual PooledTemplate SpawnInstance(Transform root) => SpawnInstance(root.Position, root.Rotation, root.LocalScale);

    /// <summary>Takes an instance back; one that is not out changes nothing.</summary>
    public void DespawnInstance(PooledTemplate<T> instance)
    {
        if (TryTakeBack(instance, out Slot? slot))
        {
            m_freeActiveObjects.Push(slot);
            CallDespawned(instance);
        }
    }

    public virtual void DespawnInstance(PooledTemplate? instance)
    {
        if (instance is PooledTemplate<T> own)
        {
            DespawnInstance(own);
        }
    }

    /// <summary>Takes an instance back while things around it are being destroyed: it leaves them at once.</summary>
    public void OnDestroyDespawnInstance(PooledTemplate<T> instance)
    {
        if (!IsAlive(instance.Instance) || !TryTakeBack(instance, out Slot? slot))
        {
            return;
        }
        m_freeInactiveObjects.Push(slot);
        if (m_inactiveBuckets[slot.Entry.Index / BucketSize] != null)
        {
            slot.Entry.Instance!.Transform.SetParent(BucketOf(slot, m_inactiveBuckets));
            CallDespawned(instance);
        }
    }

    /// <summary>Adds one instance.</summary>
    public void ExpandPool()
    {
        if (MaxObjects == m_inactiveBuckets.Count * BucketSize)
        {
            CreateNewBucketPair();
        }
        InstantiateTemplate();
    }

    /// <summary>Comes when an instance has gone out.</summary>
    protected virtual void Spawned(PooledTemplate<T> instance, UpdateSpawnedObjectCallback? callback) { }

    /// <summary>Comes when an instance has come back.</summary>
    protected virtual void Despawned(PooledTemplate<T> instance) { }

    private static Transform BucketOf(Slot slot, List<SceneObject> buckets) => buckets[slot.Entry.Index / BucketSize].Transform;

    private bool TryTakeBack(PooledTemplate<T> instance, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Slot? slot)
    {
        slot = !m_poolDestroyed && instance.Index >= 0 && instance.Index < m_objects.Count ? m_objects[instance.Index] : null;
        if (slot is not { IsOut: true } || !ReferenceEquals(slot.Entry.Instance, instance.Instance))
        {
            return false;
        }
        slot.IsOut = false;
        return true;
    }

    private void CallDespawned(PooledTemplate<T> instance)
    {
        if (SpawnDespawnCallbackEnabled)
        {
            Despawned(instance);
        }
    }

    /// <summary>An instance, and whether somebody has it.</summary>
    private sealed class Slot(PooledTemplate<T> entry)
    {
        public PooledTemplate<T> Entry => entry;

        public bool IsOut { get; set; }
    }
}
