namespace Quillon;

/// <summary>
/// Values by id in layers: whoever pushes a layer can take it away again, and readers see what all layers make together.
/// Values of different types under one id do not know of each other.
/// </summary>
public sealed partial class StackableData
{
    public const RetrievalOperation DefaultRetrievalOperation = RetrievalOperation.Latest;

    /// <summary>The layers, the oldest first. A layer keeps its place whatever is written into it.</summary>
    private readonly List<(StackableDataHandle Handle, Dictionary<(int Id, Type Type), StackableDataContainer> Values)> m_layers = [];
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
        if (layer.TryGetValue((id, typeof(T)), out StackableDataContainer? known))
        {
            ((StackableDataContainer<T>)known).Value = value;
        }
        else
        {
            layer.Add((id, typeof(T)), new StackableDataContainer<T>(value));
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
            int[] ids = IdsOf(layer);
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
            int[] ids = IdsOf(m_layers[place].Values);
            m_layers.RemoveAt(place);
            Array.ForEach(ids, DataUpdated);
        }
    }

    /// <summary>All values of a type that one layer holds itself.</summary>
    public bool TryGetOverrides<T>(StackableDataHandle handle, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Dictionary<int, T>? overrides)
    {
        overrides = Find(handle)?.Where(held => held.Value is StackableDataContainer<T>).ToDictionary(held => held.Key.Id, held => ((StackableDataContainer<T>)held.Value).Value);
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

    public bool HasData(int id) => m_layers.Exists(layer => layer.Values.Keys.Any(key => key.Id == id));

    /// <summary>Every layer's value of an id, the oldest first.</summary>
    public List<T> GetStack<T>(int id, List<T>? values = null)
    {
        values ??= [];
        values.Clear();
        foreach ((_, Dictionary<(int, Type), StackableDataContainer> layer) in m_layers)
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

    private static bool TryRead<T>(Dictionary<(int, Type), StackableDataContainer>? layer, int id, out T? value)
    {
        StackableDataContainer? held = layer?.GetValueOrDefault((id, typeof(T)));
        value = held is null ? default : ((StackableDataContainer<T>)held).Value;
        return held is not null;
    }

    private static int[] IdsOf(Dictionary<(int Id, Type Type), StackableDataContainer> layer) => [.. layer.Keys.Select(key => key.Id).Distinct()];

    private Dictionary<(int Id, Type Type), StackableDataContainer>? Find(StackableDataHandle handle) => m_layers.Find(layer => ReferenceEquals(layer.Handle, handle)).Values;

    private Dictionary<(int Id, Type Type), StackableDataContainer>? LayerOf(StackableDataHandle handle, string purpose)
    {
        Dictionary<(int, Type), StackableDataContainer>? layer = Find(handle);
        if (layer is null)
        {
            QXOutput.LogError($"Attempting to {purpose} StackableDataContainer that has not been created yet");
        }
        return layer;
    }

    private void DataUpdated(int id)
    {
        foreach (((int Id, Type) key, StackableCachedData cached) in m_stackableCache)
        {
            cached.IsDirty |= key.Id == id;
        }
        OnDataUpdated?.Invoke(id);
    }

    private abstract class StackableDataContainer;

    private sealed class StackableDataContainer<T>(T value) : StackableDataContainer
    {
        public T Value { get; set; } = value;
    }
}
