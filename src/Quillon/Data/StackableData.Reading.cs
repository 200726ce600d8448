using System.Diagnostics.CodeAnalysis;

namespace Quillon;

/// <summary>What all layers make of an id together. It is worked out once after each change.</summary>
public partial class StackableData
{
    private readonly Dictionary<int, RetrievalOperation> m_retrievalOperations = [];
    private readonly Dictionary<int, StackableCachedData> m_stackableCache = [];

    /// <summary>Sets how the layers of an id are combined.</summary>
    /// <param name="id">The id.</param>
    /// <param name="retrievalOperation">The way.</param>
    /// <param name="defaultValue">What readers get that do not want it worked out anew, as long as nobody has had it worked out.</param>
    public void SetRetrievalOperation<T>(int id, RetrievalOperation retrievalOperation, T? defaultValue = default)
    {
        if (m_retrievalOperations.TryGetValue(id, out RetrievalOperation known) && known == retrievalOperation)
        {
            return;
        }
        m_retrievalOperations[id] = retrievalOperation;
        m_stackableCache.TryAdd(id, new StackableCachedData<T>(defaultValue));
        DataUpdated(id);
    }

    /// <summary>The value, or the default when no layer holds one.</summary>
    /// <param name="id">The id.</param>
    /// <param name="updateCacheIfDirty">Whether a change since the last reading counts.</param>
    /// <param name="defaultOutput">The default.</param>
    [return: NotNullIfNotNull(nameof(defaultOutput))]
    public T? Get<T>(int id, bool updateCacheIfDirty = true, T? defaultOutput = default)
    {
        TryGet(id, out T? data, updateCacheIfDirty, defaultOutput);
        return data!;
    }

    public bool TryGet<T>(int id, out T? data, bool updateCacheIfDirty = true, T? defaultOutput = default)
    {
        StackableCachedData? known = m_stackableCache.GetValueOrDefault(id);
        var cached = known as StackableCachedData<T>;
        bool isFound = cached is not null;
        if (updateCacheIfDirty && known is not { IsDirty: false })
        {
            ResultCarrier<T> result = Resolve<T>(id, m_retrievalOperations.GetValueOrDefault(id, DefaultRetrievalOperation));
            isFound = result.HasValue;
            if (isFound)
            {
                m_stackableCache[id] = cached ??= new StackableCachedData<T>(default);
                (cached.Value, cached.IsDirty) = (result.Value, false);
            }
        }
        data = isFound ? cached!.Value : defaultOutput;
        return isFound;
    }

    private ResultCarrier<T> Resolve<T>(int id, RetrievalOperation retrievalOperation)
    {
        var result = default(ResultCarrier<T>);
        for (int i = 0; i < m_layers.Count; i++)
        {
            bool isOldestFirst = retrievalOperation == RetrievalOperation.Base;
            if (TryRead(m_layers[isOldestFirst ? i : m_layers.Count - 1 - i].Values, id, out T? value) && Combine(retrievalOperation, value!, ref result) == OperationAction.EarlyExit)
            {
                break;
            }
        }
        return result;
    }

    private abstract class StackableCachedData
    {
        public bool IsDirty { get; set; }
    }

    private sealed class StackableCachedData<T>(T? value) : StackableCachedData
    {
        public T? Value { get; set; } = value;
    }
}
