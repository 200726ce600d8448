namespace Corvane.Data;

/// <summary>A table of definitions by key, filled anew at each login.</summary>
public abstract class DataDefinition<TKey, TValue> where TKey : notnull where TValue : class
{
    private static readonly Dictionary<TKey, TValue> s_definitions = [];
    private static readonly List<TValue> s_allValues = [];

    public static int Count => s_definitions.Count;

    /// <summary>The definition, or null.</summary>
    public static TValue? Get(TKey key) => s_definitions.GetValueOrDefault(key);

    /// <summary>All definitions in the order of the data.</summary>
    public static IReadOnlyList<TValue> GetAll()
    {
        if (s_allValues.Count == 0)
        {
            s_allValues.AddRange(s_definitions.Values);
        }
        return s_allValues;
    }

    /// <summary>Adds a definition that came later than the others, unless there is one already.</summary>
    protected static void AddLate(TKey key, TValue value)
    {
        if (s_definitions.TryAdd(key, value))
        {
            s_allValues.Clear();
        }
    }

    /// <summary>Replaces the whole table. Of several records with one key the last one counts, in the place of the first.</summary>
    public static void PopulateDictionary<TRecord>(IEnumerable<TRecord?>? records, Func<TRecord, TValue> instance, Func<TValue, TKey> indexer) where TRecord : class
    {
        s_definitions.Clear();
        s_allValues.Clear();
        foreach (TRecord? record in records ?? [])
        {
            if (record is not null)
            {
                TValue value = instance(record);
                s_definitions[indexer(value)] = value;
            }
        }
    }
}
