using System.Diagnostics.CodeAnalysis;
using Quillon.Collections;

namespace Quillon.Graphs;

/// <summary>Which values belong to a key, and to which key a value belongs. Values of different types are kept apart, each under its actual type.</summary>
public sealed class GenericLookup<TKey> where TKey : notnull
{
    private readonly Dictionary<Type, LookupBase> m_lookups = [];

    /// <summary>Files a value under a key; it may have only one.</summary>
    public void Track<T>(TKey key, T value) where T : notnull => GetOrCreateLookup(value.GetType()).Add(key, value);

    /// <summary>Forgets a value, also where it is filed under another key.</summary>
    public void Untrack<T>(TKey key, T value) where T : notnull => GetOrCreateLookup(value.GetType()).Remove(key, value);

    /// <summary>The key of a value.</summary>
    public bool TryGet<T>(T value, [MaybeNullWhen(false)] out TKey key) where T : notnull
    {
        key = default;
        return LookupOf<T>()?.ValueToKey.TryGetValue(value, out key) == true;
    }

    /// <summary>The values of a key; what is filed later shows up in them.</summary>
    public bool TryGet<T>(TKey key, [NotNullWhen(true)] out IReadOnlyCollection<T>? values) where T : notnull
    {
        values = LookupOf<T>()?.KeyToValues.GetValueOrDefault(key);
        return values is not null;
    }

    /// <summary>The values of another type that share a value's key.</summary>
    public bool TryGet<TIn, TOut>(TIn value, [NotNullWhen(true)] out IReadOnlyCollection<TOut>? values) where TIn : notnull where TOut : notnull
    {
        values = null;
        return TryGet(value, out TKey? key) && TryGet<TOut>(key, out values);
    }

    /// <summary>The values of one type.</summary>
    public LookupBase GetOrCreateLookup(Type typeValue)
    {
        if (!m_lookups.TryGetValue(typeValue, out LookupBase? lookup))
        {
            lookup = (LookupBase)Activator.CreateInstance(typeof(Lookup<>).MakeGenericType(typeof(TKey), typeValue))!;
            m_lookups.Add(typeValue, lookup);
        }
        return lookup;
    }

    private Lookup<T>? LookupOf<T>() where T : notnull => (Lookup<T>?)m_lookups.GetValueOrDefault(typeof(T));

    /// <summary>Values of some type.</summary>
    public abstract class LookupBase
    {
        public abstract void Add(TKey key, object value);

        public abstract void Remove(TKey key, object value);
    }

    public sealed class Lookup<TValue> : LookupBase where TValue : notnull
    {
        public Dictionary<TKey, HashSet<TValue>> KeyToValues { get; } = [];

        public Dictionary<TValue, TKey> ValueToKey { get; } = [];

        public override void Add(TKey key, object value) => Add(key, (TValue)value);

        public override void Remove(TKey key, object value) => Remove(key, (TValue)value);

        public void Add(TKey key, TValue value)
        {
            ValueToKey.Add(value, key);
            KeyToValues.TryGetOrNew(key).Add(value);
        }

        public void Remove(TKey key, TValue value)
        {
            if (ValueToKey.Remove(value, out TKey? filedUnder))
            {
                KeyToValues[filedUnder].Remove(value);
            }
        }
    }
}
