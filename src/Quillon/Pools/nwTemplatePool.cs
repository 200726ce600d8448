using System.Collections;

namespace Quillon;

/// <summary>Keeps copies of templates that are needed over and over, such as sources of short sounds, in pools with names.</summary>
public sealed class nwTemplatePool : Component
{
    private readonly PoolProperties[] m_poolProperties = [];
    private readonly List<PoolIdentifier> m_pools = [];
    private readonly Dictionary<SceneObject, (PoolIdentifier Pool, PoolIdentifier.Instance Instance)> m_objectLookup = [];
    private long m_turns;

    public enum SpawnState { Spawned, Despawned, Unknown }

    /// <summary>The first pool of a name, or null.</summary>
    public PoolIdentifier? GetPool(string poolName) => m_pools.Find(pool => pool.Properties.Name.Equals(poolName, StringComparison.OrdinalIgnoreCase));

    public PoolIdentifier AddPool(PoolProperties properties)
    {
        var pool = new PoolIdentifier(properties);
        m_pools.Add(pool);
        InitialisePool(pool);
        return pool;
    }

    /// <summary>Makes the first instances, unless there are some; a pool without a template stays empty.</summary>
    public void InitialisePool(PoolIdentifier pool)
    {
        if (!pool.IsInitialised && pool.Properties.Template != null)
        {
            pool.IsInitialised = true;
            for (int i = 0; i < pool.Properties.InitialSize; i++)
            {
                AddInstance(pool);
            }
        }
    }

    /// <summary>A copy that is switched on, or null when the pool has none left.</summary>
    public SceneObject? Spawn(PoolIdentifier pool)
    {
        PoolProperties properties = pool.Properties;
        if (!pool.IsInitialised)
        {
            return null;
        }
        PoolIdentifier.Instance? free = pool.Instances.Find(instance => !instance.IsSpawned);
        if (free is null && (pool.Instances.Count < properties.MaximumSize || properties.Has(PoolProperties.Behaviour.ExpandIfFull)))
        {
            free = AddInstance(pool);
        }
        if (free is null && properties.Has(PoolProperties.Behaviour.CycleUsed))
        {
            free = pool.Instances.MinBy(instance => instance.Turn);
        }
        if (free is not null)
        {
            SetSpawned(pool, free, true);
        }
        return free?.SceneObject;
    }

    /// <summary>Takes a copy back, after some seconds if it is not needed again before; false for what belongs to no pool.</summary>
    public bool Despawn(SceneObject? instance, float despawnDelay = 0)
    {
        if (instance == null || !m_objectLookup.TryGetValue(instance, out (PoolIdentifier Pool, PoolIdentifier.Instance Instance) found))
        {
            return false;
        }
        if (despawnDelay > 0)
        {
            StartRoutine(DespawnLater(found.Pool, found.Instance, despawnDelay));
        }
        else
        {
            SetSpawned(found.Pool, found.Instance, false);
        }
        return true;
    }

    public SpawnState GetState(SceneObject instance) => !m_objectLookup.TryGetValue(instance, out (PoolIdentifier, PoolIdentifier.Instance Instance) found)
        ? SpawnState.Unknown : found.Instance.IsSpawned ? SpawnState.Spawned : SpawnState.Despawned;

    public void DespawnPool(PoolIdentifier pool) => pool.Instances.FindAll(instance => instance.IsSpawned).ForEach(instance => SetSpawned(pool, instance, false));

    /// <summary>Destroys the youngest free instances beyond the size that culling leaves, as long as no more than that are out.</summary>
    public void CullPool(PoolIdentifier pool)
    {
        if (pool.Instances.Count(instance => instance.IsSpawned) > pool.Properties.CullSize)
        {
            return;
        }
        for (int i = pool.Instances.Count - 1; i >= 0 && pool.Instances.Count > pool.Properties.CullSize; i--)
        {
            if (!pool.Instances[i].IsSpawned)
            {
                DestroyInstance(pool, pool.Instances[i]);
            }
        }
    }

    /// <summary>Destroys all instances, so that the pool can begin anew; nothing while one is out.</summary>
    public void ResetPool(PoolIdentifier pool)
    {
        if (!pool.Instances.Exists(instance => instance.IsSpawned))
        {
            pool.Instances.ToList().ForEach(instance => DestroyInstance(pool, instance));
            pool.IsInitialised = false;
        }
    }

    protected override void Awake() => Array.ForEach(m_poolProperties, properties => AddPool(properties));

    private PoolIdentifier.Instance AddInstance(PoolIdentifier pool)
    {
        SceneObject made = Instantiate(pool.Properties.Template!, Transform);
        made.Name = $"{pool.Properties.Name} (via '{SceneObject.Name}')";
        made.SetActive(pool.Properties.KeepObjectsEnabled);
        var instance = new PoolIdentifier.Instance(made);
        pool.Instances.Add(instance);
        m_objectLookup[made] = (pool, instance);
        return instance;
    }

    private void DestroyInstance(PoolIdentifier pool, PoolIdentifier.Instance instance)
    {
        pool.Instances.Remove(instance);
        m_objectLookup.Remove(instance.SceneObject);
        Destroy(instance.SceneObject);
    }

    private void SetSpawned(PoolIdentifier pool, PoolIdentifier.Instance instance, bool spawned)
    {
        (instance.IsSpawned, instance.Turn) = (spawned, ++m_turns);
        instance.SceneObject.SetActive(spawned || pool.Properties.KeepObjectsEnabled);
        if (!spawned && !pool.Properties.Has(PoolProperties.Behaviour.ExternalOwnership))
        {
            instance.SceneObject.Transform.SetParent(Transform);
        }
    }

    private IEnumerator DespawnLater(PoolIdentifier pool, PoolIdentifier.Instance instance, float seconds)
    {
        long turn = instance.Turn;
        yield return pool.Properties.Has(PoolProperties.Behaviour.IgnoreTimeScale) ? new WaitForRealSeconds(seconds) : new WaitForSeconds(seconds);
        if (instance.Turn == turn)
        {
            SetSpawned(pool, instance, false);
        }
    }
}
