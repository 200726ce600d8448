namespace Quillon;

/// <summary>
/// Values by id in layers: whoever pushes a layer can take it away again, and readers see what all layers make together.
/// A layer holds one value of an id: one of another type takes its place.
/// </summary>
public sealed partial class StackableData
{
    public const RetrievalOperation DefaultRetrievalOperation = RetrievalOperation.Latest;

    /// <summary>The layers, the oldest first. A layer keeps its place whatever is written into it.</summary>
    private readonly List<(StackableDataHandle Handle, Dictionary<int, StackableDataContainer> Values)> m_layers = [];
    private readonly StackableDataHandle m_baseStackableDataHandle;

    public StackableData() => m_baseStackableDataHandle = CreateOverride();

    /// <summary>Comes with the id after each change; the new value can be read already.</summary>
    public event Action<int>? OnDataUpdated;

    /// <summary>Pushes an empty layer.</summary>
    public StackableDataHandle CreateOverride()
    {
        var handle = new StackableDataHandle();
        m_layers.Add((handle, []));
        return handle;
    }

    /// <summary>Pushes a layer that holds one value.</summary>
    public StackableDataHandle AddOverride<T>(int id, T value)
    {
        StackableDataHandle handle = CreateOverride();
        AddOverride(handle, id, value);
        return handle;
    }

    /// <summary>Writes a value into a layer.</summary>
    public void AddOverride<T>(StackableDataHandle handle, int id, T value)
    {
        if (LayerOf(handle, "update") is not { } layer)
        {
            return;
        }
        if (layer.GetValueOrDefault(id) is StackableDataContainer<T> known)
        {
            known.Value = value;
        }
        else
        {
            layer[id] = new StackableDataContainer<T>(value);
        }
        DataUpdated(id);
    }

    /// <summary>Writes a value under all layers that were pushed.</summary>
    public void SetBaseValue<T>(int id, T value) => AddOverride(m_baseStackableDataHandle, id, value);

    public void SetBaseValue<T>(int id, T value, RetrievalOperation retrievalOperation)
    {
        SetBaseValue(id, value);
        SetRetrievalOperation<T>(id, retrievalOperation);
    }

    /// <summary>Empties a layer; it keeps its place.</summary>
    public void ClearOverrides(StackableDataHandle handle)
    {
        if (LayerOf(handle, "clear") is { } layer)
        {
            int[] ids = [.. layer.Keys];
            layer.Clear();
            Array.ForEach(ids, DataUpdated);
        }
    }

    /// <summary>Takes a layer away; an unknown one is ignored.</summary>
    public void RemoveOverrides(StackableDataHandle handle)
    {
        int place = m_layers.FindIndex(layer => ReferenceEquals(layer.Handle, handle));
        if (place >= 0)
        {
            int[] ids = [.. m_layers[place].Values.Keys];
            m_layers.RemoveAt(place);
            Array.ForEach(ids, DataUpdated);
        }
    }

    /// <summary>All values of a type that one layer holds itself.</summary>
    public bool TryGetOverrides<T>(StackableDataHandle handle, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Dictionary<int, T>? overrides)
    {
        overrides = Find(handle)?.Where(held => held.Value is StackableDataContainer<T>).ToDictionary(held => held.Key, held => ((StackableDataContainer<T>)held.Value).Value);
        return overrides is not null;
    }

    /// <summary>The value that one layer holds itself.</summary>
    public bool TryGetOverrides<T>(StackableDataHandle handle, int id, out T? overrideValue) => TryRead(Find(handle), id, out overrideValue);

    /// <summary>The same, or the default when it holds none.</summary>
    public T? GetOverride<T>(StackableDataHandle handle, int id)
    {
        TryRead(LayerOf(handle, "get"), id, out T? value);
        return value;
    }

    public bool HasData(int id) => m_layers.Exists(layer => layer.Values.ContainsKey(id));

    /// <summary>Every layer's value of an id, the oldest first.</summary>
    public List<T> GetStack<T>(int id, List<T>? values = null)
    {
        values ??= [];
        values.Clear();
        foreach ((_, Dictionary<int, StackableDataContainer> layer) in m_layers)
        {
            if (TryRead(layer, id, out T? value))
            {
                values.Add(value!);
            }
        }
        return values;
    }

    /// <summary>What a caller makes of them.</summary>
    public T GetStack<T>(int id, Func<List<T>, T> callback, List<T>? values = null) => callback(GetStack(id, values));

    private static bool TryRead<T>(Dictionary<int, StackableDataContainer>? layer, int id, out T? value)
    {
        var held = layer?.GetValueOrDefault(id) as StackableDataContainer<T>;
        value = held is null ? default : held.Value;
        return held is not null;
    }

    private Dictionary<int, StackableDataContainer>? Find(StackableDataHandle handle) => m_layers.Find(layer => ReferenceEquals(layer.Handle, handle)).Values;

    private Dictionary<int, StackableDataContainer>? LayerOf(StackableDataHandle handle, string purpose)
    {
        Dictionary<int, StackableDataContainer>? layer = Find(handle);
        if (layer is null)
        {
            QXOutput.LogError($"Attempting to {purpose} StackableDataContainer that has not been created yet");
        }
        return layer;
    }

    private void DataUpdated(int id)
    {
        if (m_stackableCache.TryGetValue(id, out StackableCachedData? cached))
        {
            cached.IsDirty = true;
        }
        OnDataUpdated?.Invoke(id);
    }

    private abstract class StackableDataContainer;

    private sealed class StackableDataContainer<T>(T value) : StackableDataContainer
    {
        public T Value { get; set; } = value;
    }
}
