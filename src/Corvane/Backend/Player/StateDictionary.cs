using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>All records of one kind in the player's state, by what they are about.</summary>
/// <param name="key">What a record is about.</param>
/// <param name="blank">A record that says nothing yet.</param>
/// <param name="read">The client's copy of a record.</param>
public class StateDictionary<TKey, TValue, TUpdateType>(Func<TUpdateType, TKey> key, Func<TKey, TUpdateType> blank, Func<TUpdateType, TValue> read) : Dictionary<TKey, TValue>
    where TKey : notnull
    where TValue : StateValueContainer<TUpdateType>
    where TUpdateType : class
{
    /// <summary>The copy for a key. What the state does not name is there from now on, with nothing in it.</summary>
    public TValue Get(TKey type) => TryGetValue(type, out TValue? known) ? known : this[type] = read(blank(type));

    /// <summary>Replaces everything. Of two records with one key the last one counts.</summary>
    public void Populate(TUpdateType?[]? records)
    {
        Clear();
        foreach (TUpdateType record in records?.OfType<TUpdateType>() ?? [])
        {
            this[key(record)] = read(record);
        }
    }

    /// <summary>A record for each.</summary>
    public TUpdateType[] ToRecords() => [.. Values.Select(value => value.ToRecord())];

    /// <summary>Applies the changes that an update brings for this kind, if any.</summary>
    public virtual void IngestUpdate(TUpdateType?[]? records, UpdateOperations operation, bool reverse)
    {
        foreach (TUpdateType record in records?.OfType<TUpdateType>() ?? [])
        {
            Get(key(record)).IngestUpdate(record, operation, reverse);
        }
    }
}
