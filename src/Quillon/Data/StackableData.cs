using System.Numerics;

namespace Quillon;

/// <summary>Names one layer of a <see cref="StackableData"/> by its identity.</summary>
public sealed class StackableDataHandle;

/// <summary>How the layers of an id become one value.</summary>
public enum RetrievalOperation { Base, Latest, LogicalAnd, LogicalOr, Multiply, Addition }

/// <summary>
/// Values by id in layers: whoever pushes a layer can take it away again, and readers see what all layers make together.
/// Values of different types under one id do not know of each other.
/// </summary>
public sealed class StackableData
{
    private static readonly Dictionary<(Type, RetrievalOperation), Delegate> s_operations = [];

    private readonly List<(StackableDataHandle Handle, Dictionary<(int Id, Type Type), object> Values)> m_layers = [];
    private readonly Dictionary<int, RetrievalOperation> m_retrievalOperations = [];
    private readonly Dictionary<(int Id, Type Type), object?> m_cache = [];
    private readonly StackableDataHandle m_baseStackableDataHandle;

    static StackableData()
    {
        RegisterTypeOperations<bool>(logicalAnd: (a, b) => a && b, logicalOr: (a, b) => a || b);
        RegisterTypeOperations<int>(multiply: (a, b) => a * b, addition: (a, b) => a + b);
        RegisterTypeOperations<long>(multiply: (a, b) => a * b, addition: (a, b) => a + b);
        RegisterTypeOperations<float>(multiply: (a, b) => a * b, addition: (a, b) => a + b);
        RegisterTypeOperations<Vector3>(multiply: (a, b) => a * b, addition: (a, b) => a + b);
    }

    public StackableData() => m_baseStackableDataHandle = CreateOverride();

    /// <summary>Comes with the id after each change; the new value can be read already.</summary>
    public event Action<int>? OnDataUpdated;

    /// <summary>Teaches all stores how to combine values of a type; what is left out stays as it was.</summary>
    public static void RegisterTypeOperations<T>(Func<T, T, T>? logicalAnd = null, Func<T, T, T>? logicalOr = null, Func<T, T, T>? multiply = null, Func<T, T, T>? addition = null)
    {
        foreach ((RetrievalOperation operation, Func<T, T, T>? combine) in ((RetrievalOperation, Func<T, T, T>?)[])[
            (RetrievalOperation.LogicalAnd, logicalAnd), (RetrievalOperation.LogicalOr, logicalOr), (RetrievalOperation.Multiply, multiply), (RetrievalOperation.Addition, addition)])
        {
            if (combine is not null)
            {
                s_operations[(typeof(T), operation)] = combine;
            }
        }
    }

    /// <summary>Pushes an empty layer.</summary>
    public StackableDataHandle CreateOverride()
    {
        var handle = new StackableDataHandle();
        m_layers.Add((handle, []));
        return handle;
    }

    /// <summary>Pushes a layer that holds one value.</summary>
    public StackableDataHandle AddOverride<T>(int id, T value) where T : notnull
    {
        StackableDataHandle handle = CreateOverride();
        AddOverride(handle, id, value);
        return handle;
    }

    /// <summary>Writes a value into a layer, which keeps its place.</summary>
    public void AddOverride<T>(StackableDataHandle handle, int id, T value) where T : notnull
    {
        if (LayerOf(handle, "update") is { } layer)
        {
            layer[(id, typeof(T))] = value;
            DataUpdated(id);
        }
    }

    /// <summary>Writes a value under all layers that were pushed.</summary>
    public void SetBaseValue<T>(int id, T value) where T : notnull => AddOverride(m_baseStackableDataHandle, id, value);

    public void SetRetrievalOperation(int id, RetrievalOperation retrievalOperation)
    {
        if (!m_retrievalOperations.TryGetValue(id, out RetrievalOperation old) || old != retrievalOperation)
        {
            m_retrievalOperations[id] = retrievalOperation;
            DataUpdated(id);
        }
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

    /// <summary>The value that one layer holds itself.</summary>
    public bool TryGetOverrides<T>(StackableDataHandle handle, int id, out T? overrideValue)
    {
        object? held = m_layers.Find(layer => ReferenceEquals(layer.Handle, handle)).Values?.GetValueOrDefault((id, typeof(T)));
        overrideValue = held is T value ? value : default;
        return held is not null;
    }

    public bool HasData(int id) => m_layers.Exists(layer => layer.Values.Keys.Any(key => key.Id == id));

    /// <summary>What all layers make of an id together, or the default when none holds it.</summary>
    public T? Get<T>(int id, T? defaultOutput = default) => TryGet(id, out T? data) ? data : defaultOutput;

    public bool TryGet<T>(int id, out T? data)
    {
        if (!m_cache.TryGetValue((id, typeof(T)), out object? known))
        {
            m_cache[(id, typeof(T))] = known = Resolve<T>(id);
        }
        data = known is T value ? value : default;
        return known is not null;
    }

    /// <summary>Every layer's value of an id, the oldest first.</summary>
    public List<T> GetStack<T>(int id, List<T>? values = null)
    {
        values ??= [];
        values.Clear();
        foreach ((_, Dictionary<(int, Type), object> layer) in m_layers)
        {
            if (layer.TryGetValue((id, typeof(T)), out object? held))
            {
                values.Add((T)held);
            }
        }
        return values;
    }

    private object? Resolve<T>(int id)
    {
        List<T> values = GetStack<T>(id);
        RetrievalOperation operation = m_retrievalOperations.GetValueOrDefault(id, RetrievalOperation.Latest);
        if (values.Count == 0)
        {
            return null;
        }
        if (operation is RetrievalOperation.Base or RetrievalOperation.Latest)
        {
            return operation == RetrievalOperation.Base ? values[0] : values[^1];
        }
        if (s_operations.GetValueOrDefault((typeof(T), operation)) is not Func<T, T, T> combine)
        {
            string name = operation switch { RetrievalOperation.Multiply => "multiplication", RetrievalOperation.Addition => "addition", _ => operation.ToString() };
            throw new NotImplementedException($"No {name} operation available for type: {typeof(T).FullName}");
        }
        values.Reverse();
        return values.Aggregate(combine);
    }

    private void DataUpdated(int id)
    {
        foreach ((int Id, Type Type) key in m_cache.Keys)
        {
            if (key.Id == id)
            {
                m_cache.Remove(key);
            }
        }
        OnDataUpdated?.Invoke(id);
    }

    private Dictionary<(int Id, Type Type), object>? LayerOf(StackableDataHandle handle, string purpose)
    {
        Dictionary<(int, Type), object>? layer = m_layers.Find(layer => ReferenceEquals(layer.Handle, handle)).Values;
        if (layer is null)
        {
            QXOutput.LogError($"Attempting to {purpose} StackableDataContainer that has not been created yet");
        }
        return layer;
    }

    private static int[] IdsOf(Dictionary<(int Id, Type Type), object> layer) => [.. layer.Keys.Select(key => key.Id).Distinct()];
}
