namespace Quillon;

/// <summary>Names one layer of a <see cref="StackableData"/> by its identity.</summary>
public sealed class StackableDataHandle;

/// <summary>How the layers of an id become one value.</summary>
public enum RetrievalOperation { Base, Latest, LogicalAnd, LogicalOr, Multiply, Addition }

/// <summary>Values by id in layers: whoever pushes a layer can take it away again, and readers see what all layers make together.</summary>
public sealed class StackableData
{
    private readonly List<(StackableDataHandle Handle, Dictionary<int, object> Values)> m_layers = [];
    private readonly Dictionary<int, RetrievalOperation> m_operations = [];
    private readonly StackableDataHandle m_base;

    public StackableData() => m_base = CreateOverride();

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
    public StackableDataHandle AddOverride<T>(int id, T value) where T : notnull
    {
        StackableDataHandle handle = CreateOverride();
        AddOverride(handle, id, value);
        return handle;
    }

    public void AddOverride<T>(StackableDataHandle handle, int id, T value) where T : notnull
    {
        int place = m_layers.FindIndex(layer => ReferenceEquals(layer.Handle, handle));
        if (place < 0)
        {
            QXOutput.LogError("Attempting to update StackableDataContainer that has not been created yet");
            return;
        }
        m_layers[place].Values[id] = value;
        OnDataUpdated?.Invoke(id);
    }

    public void SetBaseValue<T>(int id, T value) where T : notnull => AddOverride(m_base, id, value);

    public void SetRetrievalOperation(int id, RetrievalOperation operation)
    {
        if (!m_operations.TryGetValue(id, out RetrievalOperation old) || old != operation)
        {
            m_operations[id] = operation;
            OnDataUpdated?.Invoke(id);
        }
    }

    /// <summary>Takes a layer away; an unknown one is ignored.</summary>
    public void RemoveOverrides(StackableDataHandle handle)
    {
        int place = m_layers.FindIndex(layer => ReferenceEquals(layer.Handle, handle));
        if (place < 0)
        {
            return;
        }
        Dictionary<int, object> removed = m_layers[place].Values;
        m_layers.RemoveAt(place);
        foreach (int id in removed.Keys)
        {
            OnDataUpdated?.Invoke(id);
        }
    }

    /// <summary>What all layers make of an id together, or the default when none holds it.</summary>
    public T? Get<T>(int id, T? defaultOutput = default)
    {
        RetrievalOperation operation = m_operations.GetValueOrDefault(id, RetrievalOperation.Latest);
        bool found = false;
        T? result = defaultOutput;
        for (int i = m_layers.Count - 1; i >= 0; i--)
        {
            if (!m_layers[i].Values.TryGetValue(id, out object? held) || held is not T value)
            {
                continue;
            }
            if (operation == RetrievalOperation.Latest)
            {
                return value;
            }
            result = found && operation != RetrievalOperation.Base ? Combine(result!, value, operation) : value;
            found = true;
        }
        return result;
    }

    private static T Combine<T>(T a, T b, RetrievalOperation operation) => (a, b, operation) switch
    {
        (bool x, bool y, RetrievalOperation.LogicalAnd) => (T)(object)(x && y),
        (bool x, bool y, RetrievalOperation.LogicalOr) => (T)(object)(x || y),
        _ => throw new NotImplementedException($"No {operation} operation available for type: {typeof(T).FullName}"),
    };
}
