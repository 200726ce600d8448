/*
 * Keeps values under their keys, references directly and value types in a Var box. GetValue can
 * store its default through SetValue, so that a later read finds an entry.
 */
namespace Quillon.Graphs;

/// <summary>The storage of things in memory.</summary>
public sealed class DynamicStorage : IDynamicStorage
{
    private readonly Dictionary<DynamicStorageKey, object?> m_objects = [];

    public event Action<IDynamicStorage>? ClearStorage;

    public void Clear()
    {
        // Comes before the clearing, so handlers can still read the values; whatever they store is
        // cleared too.
        ClearStorage?.Invoke(this);
        m_objects.Clear();
    }

    public void SetValue<T>(DynamicStorageKey<T> storageKey, T? value)
    {
        if (!typeof(T).IsValueType)
        {
            m_objects[storageKey.Key] = value;
        }
        else if (m_objects.TryGetValue(storageKey.Key, out object? box))
        {
            ((IDynamicStorage.Var<T>)box!).Value = value;
        }
        else
        {
            m_objects.Add(storageKey.Key, new IDynamicStorage.Var<T> { Value = value });
        }
    }

    public T? GetValue<T>(DynamicStorageKey<T> storageKey, T? defaultValue = default, bool storeDefault = true)
    {
        if (this.TryGetValue(storageKey, out T? value))
        {
            return value;
        }
        if (storeDefault)
        {
            SetValue(storageKey, defaultValue);
        }
        return defaultValue;
    }

    public bool RemoveValue(DynamicStorageKey storageKey) => m_objects.Remove(storageKey);

    public IReadOnlyDictionary<DynamicStorageKey, object?> GetCollection() => m_objects;
}
