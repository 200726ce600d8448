namespace Quillon.Collections;

/// <summary>A missing key has the default value, and stays missing.</summary>
public sealed class DictionaryWithDefault<TKey, TValue>(int capacity, IEqualityComparer<TKey>? comparer = null) : ForgivingDictionary<TKey, TValue?>(capacity, comparer) where TKey : notnull
{
    public DictionaryWithDefault(IEqualityComparer<TKey>? comparer = null)
        : this(0, comparer)
    {
    }

    /// <summary>The first value for which the question is true, or the default one.</summary>
    public TValue? FindValue(Func<TValue?, bool> match) => Values.FirstOrDefault(match);

    protected override TValue? Missing(TKey key) => default;
}
