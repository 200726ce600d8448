/*
 * Builds the pool in Awake, reparents returned instances in LateUpdate and destroys them in
 * OnDestroy. ExpandPool calls CreateNewBucketPair when the buckets are full and then
 * InstantiateTemplate, which adds one slot. A slot that DespawnInstance takes back waits in
 * m_freeActiveObjects, still under its active bucket, until LateUpdate moves it to
 * m_freeInactiveObjects.
 */
namespace Quillon;

/// <summary>Making the instances, moving them at the end of a frame, and their end.</summary>
public partial class TemplatePool<T>
{
    protected override void Awake()
    {
        // Both holders must exist before the loop below, because the first ExpandPool creates a
        // bucket pair under them.
        InactiveObjects = CreateHolder($"{m_objectPoolType}_InactiveObjects", Transform, active: false);
        ActiveObjects = CreateHolder($"{m_objectPoolType}_ActiveObjects", Transform, active: true);
        if (m_objectPoolType != null)
        {
            m_templatePoolManagerRef.InvokeOnValid(OnTemplatePoolManagerStartup);
        }
        Initialised = true;
        for (int i = 0; i < m_initialObjectCount; i++)
        {
            ExpandPool();
        }
    }

    protected override void LateUpdate()
    {
        while (m_freeActiveObjects.TryPop(out Slot? slot))
        {
            m_freeInactiveObjects.Push(slot);
            slot.Entry.Instance!.Transform.SetParent(BucketOf(slot, m_inactiveBuckets));
        }
    }

    protected override void OnApplicationQuit() => m_isQuitting = true;

    protected override void OnDestroy()
    {
        // Set before the loop, so that TryTakeBack refuses an instance that comes back during or
        // after the destruction.
        m_poolDestroyed = true;
        foreach (Slot slot in m_objects)
        {
            if (IsAlive(slot.Entry.Instance))
            {
                Destroy(slot.Entry.Instance!.SceneObject);
            }
            else if (!m_isQuitting)
            {
                // While the application quits, instances may be gone before the pool, so a dead
                // one is reported only at other times.
                QXOutput.LogError("Attempted to destroy a null template instance.");
            }
        }
        m_templatePoolManagerRef.RemoveInvokeOnValid(OnTemplatePoolManagerStartup);
        m_templatePoolManager.OrNull()?.UnregisterPool(this);
    }

    private static SceneObject CreateHolder(string name, Transform parent, bool active)
    {
        var holder = new SceneObject(name);
        holder.Transform.SetParent(parent);
        holder.SetActive(active);
        return holder;
    }

    private void OnTemplatePoolManagerStartup(TemplatePoolManager? manager)
    {
        m_templatePoolManager = manager;
        manager.OrNull()?.RegisterPool(this);
    }

    private void CreateNewBucketPair()
    {
        // The two lists grow together, so one bucket number fits both: with 50 to a bucket,
        // instance 50 gives 50 / 50 = 1, the second pair.
        int number = m_inactiveBuckets.Count;
        m_inactiveBuckets.Add(CreateHolder($"{m_objectPoolType}_InactiveObjects_{number}", InactiveObjects.Transform, active: false));
        m_activeBuckets.Add(CreateHolder($"{m_objectPoolType}_ActiveObjects_{number}", ActiveObjects.Transform, active: true));
    }

    private void InstantiateTemplate()
    {
        T instance = Instantiate(m_template!, Vector3.Zero, Quaternion.Identity);
        // MaxObjects is read before the slot is added, so it equals the position the slot gets in
        // m_objects, by which TryTakeBack finds it.
        var slot = new Slot(new PooledTemplate<T>(MaxObjects, instance));
        instance.Transform.SetParent(BucketOf(slot, m_inactiveBuckets));
        m_freeInactiveObjects.Push(slot);
        m_objects.Add(slot);
    }
}
