using System.Collections;
using System.Runtime.CompilerServices;

namespace Quillon;

/// <summary>Keeps copies of a template component for use again and again.</summary>
public sealed class SceneObjectPool<T> : IPool<T> where T : Component, IPoolable<T>
{
    /// <summary>Holds no instance by itself: one that goes with its scene would take the whole course along.</summary>
    private static readonly ConditionalWeakTable<T, Entry> s_objectLookup = [];

    private readonly List<Entry> m_instances = [];
    private readonly T m_source;
    private readonly Transform m_parent;
    private readonly Behaviour m_behaviour;
    private readonly int m_maximumSize;
    private readonly bool m_keepObjectsEnabled;

    private SceneObjectPool(T source, Transform parent, int prewarmSize, Behaviour behaviour, int maxSize, bool keepObjectEnabled)
    {
        (m_source, m_parent, m_behaviour, m_maximumSize, m_keepObjectsEnabled) = (source, parent, behaviour, Math.Max(maxSize, prewarmSize), keepObjectEnabled);
        IsTemplatePoolInitialised = EngineObject.IsAlive(source);
        for (int i = 0; i < prewarmSize && IsTemplatePoolInitialised; i++)
        {
            AddInstanceToPool();
        }
    }

    [Flags]
    public enum Behaviour
    {
        None = 0,

        /// <summary>Instances stay where their user has put them.</summary>
        ExternalOwnership = 2,

        /// <summary>The pool grows beyond its size.</summary>
        ExpandIfFull = 4,

        /// <summary>Delays are in real seconds.</summary>
        IgnoreTimeScale = 8,
    }

    /// <summary>Whether the pool can give instances; not without a template, nor once it was destroyed.</summary>
    public bool IsTemplatePoolInitialised { get; private set; }

    public static SceneObjectPool<T> CreatePool(T source, Transform parent, int prewarmSize, Behaviour behaviour = Behaviour.None, int maxSize = -1, bool keepObjectEnabled = false) =>
        new(source, parent, prewarmSize, behaviour, maxSize, keepObjectEnabled);

    /// <summary>Gives an instance back to the pool that made it, after some seconds; false when no pool did.</summary>
    public static bool Despawn(T? objectToDespawn, float despawnDelay = 0)
    {
        if (objectToDespawn == null || !s_objectLookup.TryGetValue(objectToDespawn, out Entry? found))
        {
            return false;
        }
        if (despawnDelay > 0)
        {
            RoutineUtils.RunRoutine(found.Pool.DelayInstanceDespawn(found, despawnDelay));
        }
        else
        {
            found.Pool.TakeBack(found);
        }
        return true;
    }

    /// <summary>Destroys all pools of a table with their templates.</summary>
    public static void DestroyCollection<TKey>(ref Dictionary<TKey, SceneObjectPool<T>>? pools) where TKey : notnull
    {
        foreach (SceneObjectPool<T> pool in pools?.Values ?? Enumerable.Empty<SceneObjectPool<T>>())
        {
            pool.DespawnAndDestroyEntirePool(destroySource: true);
        }
        pools?.Clear();
        pools = null;
    }

    /// <summary>An active instance, or null when all are out and the pool may not grow.</summary>
    public T? SpawnInstance()
    {
        m_instances.RemoveAll(entry => !EngineObject.IsAlive(entry.Instance) && s_objectLookup.Remove(entry.Instance));
        Entry? free = m_instances.Find(entry => !entry.IsSpawned);
        if (free is null && IsTemplatePoolInitialised && (m_instances.Count < m_maximumSize || Does(Behaviour.ExpandIfFull)))
        {
            free = AddInstanceToPool();
        }
        if (free is null)
        {
            return null;
        }
        free.IsSpawned = true;
        free.Turn++;
        free.Instance.SceneObject.SetActive(true);
        return free.Instance;
    }

    public bool DespawnInstance(T instance) => Despawn(instance);

    /// <summary>Takes an instance back after some seconds. If it goes back earlier, and out again, the delay no longer counts.</summary>
    public bool DespawnInstance(T instance, float despawnDelay) => Despawn(instance, despawnDelay);

    public void DespawnEntirePool() => m_instances.ForEach(TakeBack);

    /// <summary>Ends the pool: it gives nothing any more.</summary>
    public void DespawnAndDestroyEntirePool(bool destroySource = false)
    {
        DespawnEntirePool();
        foreach (Entry entry in m_instances)
        {
            s_objectLookup.Remove(entry.Instance);
            if (EngineObject.IsAlive(entry.Instance))
            {
                EngineObject.Destroy(entry.Instance.SceneObject);
            }
        }
        m_instances.Clear();
        IsTemplatePoolInitialised = false;
        if (destroySource && EngineObject.IsAlive(m_source))
        {
            EngineObject.Destroy(m_source.SceneObject);
        }
    }

    private bool Does(Behaviour what) => (m_behaviour & what) != 0;

    private Entry AddInstanceToPool()
    {
        T instance = EngineObject.Instantiate(m_source, m_parent);
        instance.SceneObject.WakeUp();
        instance.SceneObject.SetActive(m_keepObjectsEnabled);
        instance.SceneObject.Name = m_source.Name + " pooled";
        var entry = new Entry(this, instance);
        m_instances.Add(entry);
        s_objectLookup.Add(instance, entry);
        (instance as IPoolableLink<T>)?.LinkToPool(this);
        return entry;
    }

    private void TakeBack(Entry entry)
    {
        if (!entry.IsSpawned || !EngineObject.IsAlive(entry.Instance))
        {
            return;
        }
        entry.Instance.ClearInstance();
        entry.IsSpawned = false;
        entry.Instance.SceneObject.SetActive(m_keepObjectsEnabled);
        if (!Does(Behaviour.ExternalOwnership))
        {
            entry.Instance.Transform.SetParent(m_parent, false);
        }
    }

    private IEnumerator DelayInstanceDespawn(Entry entry, float despawnDelay)
    {
        int turn = entry.Turn;
        yield return Does(Behaviour.IgnoreTimeScale) ? new WaitForRealSeconds(despawnDelay) : new WaitForSeconds(despawnDelay);
        if (entry.Turn == turn)
        {
            TakeBack(entry);
        }
    }

    /// <summary>An instance, whether it is out, and how often it was.</summary>
    private sealed class Entry(SceneObjectPool<T> pool, T instance)
    {
        public SceneObjectPool<T> Pool => pool;

        public T Instance => instance;

        public bool IsSpawned { get; set; }

        public int Turn { get; set; }
    }
}
