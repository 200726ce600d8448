namespace Quillon.Graphs;

/// <summary>What one user of a graph remembers.</summary>
public interface IDynamicStorage
{
    /// <summary>Comes before everything is forgotten.</summary>
    event Action<IDynamicStorage>? ClearStorage;

    void Clear();

    /// <summary>Keeps a value. A place holds plain values of one type only.</summary>
    void SetValue<T>(DynamicStorageKey<T> storageKey, T? value);

    /// <summary>The value, or the default one, which is then kept unless told otherwise.</summary>
    T? GetValue<T>(DynamicStorageKey<T> storageKey, T? defaultValue = default, bool storeDefault = true);

    bool RemoveValue(DynamicStorageKey storageKey);

    /// <summary>What is kept, plain values in their boxes.</summary>
    IReadOnlyDictionary<DynamicStorageKey, object?> GetCollection();

    /// <summary>A box for a plain value, made once, so that changing the value costs no memory.</summary>
    public sealed class Var<T>
    {
        public T? Value { get; set; }
    }
}
