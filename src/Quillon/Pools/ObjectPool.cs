namespace Quillon;

/// <summary>Objects of one class for use again and again, from any thread. They are handed out as they were left.</summary>
public static class ObjectPool<T> where T : class, new()
{
    private static readonly Lock s_lock = new();

    /// <summary>The objects that are out, each with its turn.</summary>
    private static readonly Dictionary<T, long> s_usedObjects = new(ReferenceEqualityComparer.Instance);
    private static Stack<T>? s_freeObjects;
    private static long s_turn;

    public static bool IsInitialised => s_freeObjects is not null;

    public static int UsedObjectCount => s_usedObjects.Count;

    /// <summary>Makes the first objects; later calls change nothing.</summary>
    public static void InitialisePool(int poolSize)
    {
        lock (s_lock)
        {
            s_freeObjects ??= new Stack<T>(Enumerable.Range(0, poolSize).Select(_ => new T()));
        }
    }

    public static T Spawn()
    {
        lock (s_lock)
        {
            T spawned = s_freeObjects is not null && s_freeObjects.TryPop(out T? free) ? free : new T();
            s_usedObjects.Add(spawned, s_turn++);
            return spawned;
        }
    }

    /// <summary>Takes an object back; one that is not out is ignored.</summary>
    public static void Despawn(T? objectToDespawn)
    {
        lock (s_lock)
        {
            if (objectToDespawn is not null && s_usedObjects.Remove(objectToDespawn))
            {
                (s_freeObjects ??= []).Push(objectToDespawn);
            }
        }
    }

    public static void DespawnAndNullify(ref T? objectToDespawn)
    {
        Despawn(objectToDespawn);
        objectToDespawn = null;
    }

    /// <summary>Takes all objects back; the last one handed out is the first to be handed out again.</summary>
    public static void DespawnEntirePool()
    {
        lock (s_lock)
        {
            foreach (T used in s_usedObjects.OrderBy(entry => entry.Value).Select(entry => entry.Key))
            {
                (s_freeObjects ??= []).Push(used);
            }
            s_usedObjects.Clear();
        }
    }
}
