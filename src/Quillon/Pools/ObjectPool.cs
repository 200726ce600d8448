namespace Quillon;

/// <summary>Objects of one class for use again and again, from any thread. They are handed out as they were left.</summary>
public static class ObjectPool<T> where T : class, new()
{
    private static readonly Lock s_lock = new();
    private static readonly List<T> s_usedObjects = [];
    private static Stack<T>? s_freeObjects;

    public static bool IsInitialised => s_freeObjects is not null;

    public static int UsedObjectCount
    {
        get
        {
            lock (s_lock)
            {
                return s_usedObjects.Count;
            }
        }
    }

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
            s_usedObjects.Add(spawned);
            return spawned;
        }
    }

    /// <summary>Takes an object back; one that is not out is ignored.</summary>
    public static void Despawn(T? objectToDespawn)
    {
        lock (s_lock)
        {
            int place = objectToDespawn is null ? -1 : s_usedObjects.IndexOf(objectToDespawn);
            if (place >= 0)
            {
                s_usedObjects.RemoveAt(place);
                (s_freeObjects ??= []).Push(objectToDespawn!);
            }
        }
    }

    public static void DespawnAndNullify(ref T? objectToDespawn)
    {
        Despawn(objectToDespawn);
        objectToDespawn = null;
    }

    /// <summary>Takes all objects back.</summary>
    public static void DespawnEntirePool()
    {
        lock (s_lock)
        {
            foreach (T used in s_usedObjects)
            {
                (s_freeObjects ??= []).Push(used);
            }
            s_usedObjects.Clear();
        }
    }
}
