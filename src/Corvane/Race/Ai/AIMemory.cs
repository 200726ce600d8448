using System.Runtime.InteropServices;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>
/// What a behaviour tree and whoever it steers tell each other, and what the tree's nodes remember. The tree itself is shared by all who run it.
/// </summary>
public sealed class AIMemory
{
    private readonly Fields m_input = new();
    private readonly Fields m_output = new();
    private readonly Fields m_persistentMemory = new();
    private readonly Dictionary<int, object> m_nodeMemories = new(100);
    private readonly Dictionary<int, object> m_clearedNodeMemories = [];

    /// <summary>Tells the tree something. A field keeps one kind of value.</summary>
    public void SetInputField<T>(AIMemoryTypes field, T value) => m_input.Set(field, value);

    public T? GetInputField<T>(AIMemoryTypes field, T? defaultValue = default) => m_input.Get(field, defaultValue);

    /// <summary>A decision of the tree.</summary>
    public void SetOutputField<T>(AIMemoryTypes field, T value) => m_output.Set(field, value);

    public T? GetOutputField<T>(AIMemoryTypes field, T? defaultValue = default) => m_output.Get(field, defaultValue);

    /// <summary>Keeps a value from decision to decision.</summary>
    public void SetPersistentField<T>(AIMemoryTypes field, T value) => m_persistentMemory.Set(field, value);

    public T? GetPersistentField<T>(AIMemoryTypes field, T? defaultValue = default) => m_persistentMemory.Get(field, defaultValue);

    public void ClearPersistentMemory(AIMemoryTypes field) => m_persistentMemory.Clear(field);

    public void SetNodeID(int nodeID, object memory) => m_nodeMemories[nodeID] = memory;

    /// <summary>What a node remembers, or a new memory that is not kept.</summary>
    public T GetNodeID<T>(int nodeID) where T : class, new() => m_nodeMemories.TryGetValue(nodeID, out object? memory) ? (T)memory : new T();

    public bool NodeIDExists(int nodeID) => m_nodeMemories.ContainsKey(nodeID);

    public void ClearNodeID(int nodeID)
    {
        if (m_nodeMemories.Remove(nodeID, out object? memory))
        {
            m_clearedNodeMemories[nodeID] = memory;
        }
    }

    /// <summary>What was cleared last for a node, to be used again: nodes are entered and left several times a second.</summary>
    public object? TakeClearedNodeID(int nodeID) => m_clearedNodeMemories.Remove(nodeID, out object? memory) ? memory : null;

    public void ClearAllNodeMemories()
    {
        m_nodeMemories.Clear();
        m_clearedNodeMemories.Clear();
    }

    /// <summary>Values by name. Plain values live in boxes that are made once, so that writing them in every step costs nothing.</summary>
    private sealed class Fields
    {
        private readonly Dictionary<AIMemoryTypes, Field> m_fields = new(32);

        public void Set<T>(AIMemoryTypes name, T value)
        {
            ref Field field = ref CollectionsMarshal.GetValueRefOrAddDefault(m_fields, name, out _);
            if (typeof(T).IsValueType)
            {
                field.Box ??= MakeBox<T>();
                ((ValueObject<T>)field.Box).Value = value;
                field.Value = field.Box;
            }
            else
            {
                field.Value = value;
            }
        }

        public T? Get<T>(AIMemoryTypes name, T? defaultValue) => m_fields.GetValueOrDefault(name).Value switch
        {
            null => defaultValue,
            T value => value,
            var box => ((ValueObject<T>)box).Value,
        };

        public void Clear(AIMemoryTypes name)
        {
            if (m_fields.ContainsKey(name))
            {
                CollectionsMarshal.GetValueRefOrNullRef(m_fields, name).Value = null;
            }
        }

        private static object MakeBox<T>() =>
            typeof(T) == typeof(float) ? new FloatObject()
            : typeof(T) == typeof(int) ? new IntObject()
            : typeof(T) == typeof(bool) ? new BoolObject()
            : typeof(T) == typeof(Vector3) ? new Vector3Object()
            : typeof(T) == typeof(Quaternion) ? new QuaternionObject()
            : new ValueObject<T>();

        private struct Field
        {
            public object? Value;
            public object? Box;
        }
    }
}
