namespace Quillon;

/// <summary>A part of a save. It changes its fields by these methods, so that the save knows.</summary>
public abstract class SaveEntry<T> where T : class, ISaveData<T>, new()
{
    public void MarkDirty() => ProcessManager.GetSystem<SerialisationManager<T>>()?.MarkDirty();

    protected void SetValue<M>(ref M field, M newValue, IEqualityComparer<M>? comparer = null)
    {
        if (!(comparer ?? EqualityComparer<M>.Default).Equals(field, newValue))
        {
            field = newValue;
            MarkDirty();
        }
    }

    protected V GetOrCreateValue<K, V>(Dictionary<K, V> dictionary, K key) where K : notnull where V : new()
    {
        if (!dictionary.TryGetValue(key, out V? value))
        {
            dictionary[key] = value = new V();
            MarkDirty();
        }
        return value;
    }

    /// <summary>The value as what is asked for. One of another class is replaced.</summary>
    protected V GetOrCreateValue<K, B, V>(Dictionary<K, SerialisableData<B>> dictionary, K key) where K : notnull where B : class, IResolvable<B> where V : class, B, new()
    {
        if (!TryGetValueAs(dictionary, key, out V? value))
        {
            dictionary[key] = new SerialisableData<B>(value = new V());
            MarkDirty();
        }
        return value;
    }

    protected static bool TryGetValueAs<K, B, V>(Dictionary<K, SerialisableData<B>> dictionary, K key, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out V? entry)
        where K : notnull where B : class, IResolvable<B> where V : class, B
    {
        entry = dictionary.GetValueOrDefault(key)?.Data as V;
        return entry is not null;
    }

    /// <summary>Takes over what only the other device has; what both have settles it itself.</summary>
    protected void ResolveConflicts<K, V>(Dictionary<K, V> localData, Dictionary<K, V> remoteData) where K : notnull where V : IResolvable<V>
    {
        foreach ((K key, V remote) in remoteData)
        {
            if (localData.TryGetValue(key, out V? local))
            {
                local.ResolveConflicts(remote);
            }
            else
            {
                localData[key] = remote;
                MarkDirty();
            }
        }
    }
}
