using Quillon.Collections;

namespace Quillon.Graphs;

/// <summary>The last steps of a user through each graph of one kind, in the user's own storage. Users who never asked for it have none.</summary>
public sealed class GraphHistory<TChange>(string name) where TChange : GraphChange<TChange>, new()
{
    private readonly DynamicStorageKey<Dictionary<int, Queue<TChange>>> m_historyKey = name;
    private readonly DynamicStorageKey<int> m_maxCountKey = name + "MaxCount";

    /// <summary>Lets a user remember so many steps from now on, until its storage is cleared.</summary>
    public IDynamicStorage Init(IDynamicStorage storage, int maxCount)
    {
        storage.ClearStorage -= OnClearStorage;
        storage.ClearStorage += OnClearStorage;
        Clear(storage);
        storage.SetValue(m_maxCountKey, maxCount);
        storage.SetValue(m_historyKey, []);
        return storage;
    }

    public int MaxCount(IDynamicStorage storage) => storage.GetValueOnly(m_maxCountKey);

    /// <summary>The steps through one graph, the oldest first; null for somebody who remembers none.</summary>
    public IReadOnlyCollection<TChange>? Get(IGraph graph, IDynamicStorage storage) => storage.GetValueOnly(m_historyKey)?.GetValueOrDefault(graph.Id.Id);

    /// <summary>Keeps a copy of a step, in place of the oldest one if need be.</summary>
    public void Add(IGraph graph, IDynamicStorage storage, TChange change)
    {
        int maxCount = MaxCount(storage);
        if (maxCount < 1 || storage.GetValueOnly(m_historyKey) is not { } history)
        {
            return;
        }
        Queue<TChange> steps = history.TryGetOrNew(graph.Id.Id);
        if (steps.Count >= maxCount)
        {
            steps.Dequeue().Destroy(destroyParents: true);
        }
        steps.Enqueue(change.Clone());
    }

    public void Clear(IDynamicStorage storage)
    {
        foreach (Queue<TChange> steps in storage.GetValueOnly(m_historyKey)?.Values ?? Enumerable.Empty<Queue<TChange>>())
        {
            while (steps.TryDequeue(out TChange? step))
            {
                step.Destroy(destroyParents: true);
            }
        }
    }

    private void OnClearStorage(IDynamicStorage storage)
    {
        storage.ClearStorage -= OnClearStorage;
        Clear(storage);
    }
}
