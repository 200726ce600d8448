namespace Quillon.Collections;

/// <summary>A missing key gets a new value, and keeps it.</summary>
public sealed class DictionaryWithNew<TKey, TValue>(int capacity, IEqualityComparer<TKey>? comparer = null) : ForgivingDictionary<TKey, TValue>(capacity, comparer)
    where TKey : notnull
    where TValue : new()
{
    public DictionaryWithNew(IEqualityComparer<TKey>? comparer = null)
        : this(0, comparer)
    {
    }

    protected override TValue Missing(TKey key) => this[key] = new TValue();
}
