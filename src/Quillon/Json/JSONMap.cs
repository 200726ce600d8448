using System.Collections;
using System.Runtime.CompilerServices;
using System.Text;

namespace Quillon;

/// <summary>What the two JSON maps share: typed reading with a default, and adding that changes a value in place.</summary>
public abstract class JSONMap<TMap, TKey> : JSONObjectPooled<TMap>, IEnumerable<KeyValuePair<TKey, IJsonObject?>>, IDisposable
    where TMap : JSONMap<TMap, TKey>, new()
    where TKey : notnull
{
    /// <summary>In the order in which they were added.</summary>
    private readonly OrderedDictionary<TKey, IJsonObject?> m_container = new(30);

    public int Count => m_container.Count;

    public IReadOnlyCollection<TKey> Keys => m_container.Keys;

    public static TMap Create() => Spawn();

    /// <summary>The value, or null.</summary>
    public IJsonObject? Get(TKey key) => m_container.GetValueOrDefault(key);

    public bool ContainsKey(TKey key) => m_container.ContainsKey(key);

    public string? GetString(TKey key, string? defaultIfFail = null) => JSONHelper.ConvertToType(Get(key), defaultIfFail);

    public int GetInt(TKey key, int defaultIfFail = 0) => JSONHelper.ConvertToType(Get(key), defaultIfFail);

    public long GetLong(TKey key, long defaultIfFail = 0) => JSONHelper.ConvertToType(Get(key), defaultIfFail);

    public float GetFloat(TKey key, float defaultIfFail = 0) => JSONHelper.ConvertToType(Get(key), defaultIfFail);

    public double GetDouble(TKey key, double defaultIfFail = 0) => JSONHelper.ConvertToType(Get(key), defaultIfFail);

    public bool GetBool(TKey key, bool defaultIfFail = false) => JSONHelper.ConvertToType(Get(key), defaultIfFail);

    public JSONArray? GetArray(TKey key) => Get(key) as JSONArray;

    public JSONHashtable? GetObject(TKey key) => Get(key) as JSONHashtable;

    public bool TryGetString(TKey key, out string? value) => JSONHelper.TryConvertToType(Get(key), out value);

    public bool TryGetInt(TKey key, out int value) => JSONHelper.TryConvertToType(Get(key), out value);

    public bool TryGetLong(TKey key, out long value) => JSONHelper.TryConvertToType(Get(key), out value);

    public bool TryGetFloat(TKey key, out float value) => JSONHelper.TryConvertToType(Get(key), out value);

    public bool TryGetDouble(TKey key, out double value) => JSONHelper.TryConvertToType(Get(key), out value);

    public bool TryGetBool(TKey key, out bool value) => JSONHelper.TryConvertToType(Get(key), out value);

    public bool TryGetArray(TKey key, out JSONArray? value) => (value = GetArray(key)) is not null;

    public bool TryGetObject(TKey key, out JSONHashtable? value) => (value = GetObject(key)) is not null;

    /// <summary>Adds a node; a key that is there already is an error.</summary>
    [OverloadResolutionPriority(1)]
    public void Add(TKey key, IJsonObject? value) => m_container.Add(key, value);

    public void Add(TKey key, long value) => SetInPlace<JSONLong, long>(key, value);

    public void Add(TKey key, string? value) => SetInPlace<JSONString, string>(key, value);

    public void Add(TKey key, double value) => SetInPlace<JSONDouble, double>(key, value);

    public void Add(TKey key, bool value) => SetInPlace<JSONBool, bool>(key, value);

    /// <summary>Adds a list of plain values in place of the node that the key held.</summary>
    public void Add<T>(TKey key, IEnumerable<T> values)
    {
        if (Get(key) is { } old)
        {
            m_container[key] = JSONArray.Create(values);
            old.Release();
        }
        else
        {
            Add(key, JSONArray.Create(values));
        }
    }

    public override IJsonObject Clone()
    {
        TMap copy = Spawn();
        foreach ((TKey key, IJsonObject? value) in m_container)
        {
            copy.Add(CloneKey(key), value?.Clone());
        }
        return copy;
    }

    public override void Release()
    {
        foreach ((TKey key, IJsonObject? value) in m_container)
        {
            ReleaseKey(key);
            value?.Release();
        }
        m_container.Clear();
        base.Release();
    }

    public void Dispose()
    {
        Release();
        GC.SuppressFinalize(this);
    }

    public IEnumerator<KeyValuePair<TKey, IJsonObject?>> GetEnumerator() => m_container.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override bool Encode(StringBuilder text)
    {
        text.Append('{').Append(Marker);
        bool first = Marker.Length == 0;
        foreach ((TKey key, IJsonObject? value) in m_container)
        {
            text.Append(first ? "" : ", ");
            first = false;
            if (!EncodeKey(key, text) || !JSONSerializer.Write(text, ":") || !JSONSerializer.EncodeNode(value, text))
            {
                return false;
            }
        }
        return JSONSerializer.Write(text, "}");
    }

    internal bool TryAdd(TKey key, IJsonObject? value) => m_container.TryAdd(key, value);

    protected override void Reset() => m_container.Clear();

    private protected virtual string Marker => "";

    private protected virtual TKey CloneKey(TKey key) => key;

    private protected virtual void ReleaseKey(TKey key) { }

    private protected abstract bool EncodeKey(TKey key, StringBuilder text);

    private void SetInPlace<TNode, T>(TKey key, T? value) where TNode : JSONValue<TNode, T>, new()
    {
        if (Get(key) is { } node)
        {
            ((TNode)node).Value = value;
        }
        else
        {
            Add(key, JSONValue<TNode, T>.Create(value));
        }
    }
}
