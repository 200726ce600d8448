using System.Collections;
using System.Text;

namespace Quillon;

/// <summary>A JSON list; an element may be null.</summary>
public sealed class JSONArray : JSONObjectPooled<JSONArray>, IReadOnlyList<IJsonObject?>
{
    private readonly List<IJsonObject?> m_value = new(10);

    public int Count => m_value.Count;

    public IJsonObject? this[int index]
    {
        get => m_value[index];
        set => m_value[index] = value;
    }

    /// <summary>A list of plain values: numbers, texts or booleans.</summary>
    public static JSONArray Create<T>(IEnumerable<T> values)
    {
        JSONArray array = Spawn();
        foreach (T value in values)
        {
            array.Add(JSONHelper.ToNode(value));
        }
        return array;
    }

    public void Add(IJsonObject? node) => m_value.Add(node);

    public bool TryGetFloatFromIndex(int index, out float value) => JSONHelper.TryConvertToType(At(index), out value);

    public bool TryGetDoubleFromIndex(int index, out double value) => JSONHelper.TryConvertToType(At(index), out value);

    public bool TryGetIntFromIndex(int index, out int value) => JSONHelper.TryConvertToType(At(index), out value);

    public bool TryGetLongFromIndex(int index, out long value) => JSONHelper.TryConvertToType(At(index), out value);

    public bool TryGetStringFromIndex(int index, out string? value) => JSONHelper.TryConvertToType(At(index), out value);

    public bool TryGetBoolFromIndex(int index, out bool value) => JSONHelper.TryConvertToType(At(index), out value);

    public override bool Encode(StringBuilder text)
    {
        text.Append('[');
        for (int i = 0; i < m_value.Count; i++)
        {
            text.Append(i == 0 ? "" : ", ");
            if (!JSONSerializer.EncodeNode(m_value[i], text))
            {
                return false;
            }
        }
        return JSONSerializer.Write(text, "]");
    }

    public override IJsonObject Clone()
    {
        JSONArray copy = Spawn();
        foreach (IJsonObject? node in m_value)
        {
            copy.Add(node?.Clone());
        }
        return copy;
    }

    public override void Release()
    {
        foreach (IJsonObject? node in m_value)
        {
            node?.Release();
        }
        m_value.Clear();
        base.Release();
    }

    public IEnumerator<IJsonObject?> GetEnumerator() => m_value.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected override void Reset() => m_value.Clear();

    private IJsonObject? At(int index) => index >= 0 && index < m_value.Count ? m_value[index] : null;
}
