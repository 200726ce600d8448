using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>What a player put together: a driver or a power-up in each of some places.</summary>
/// <param name="announcement">The event that tells of a change.</param>
public abstract class SlotsState<TRecord, TSlot, TItem>(string announcement) : StateValueContainer<TRecord>
    where TSlot : struct, Enum
    where TItem : struct, Enum
{
    private protected Dictionary<TSlot, TItem> Slots { get; } = [];

    /// <summary>Replaces what the record names.</summary>
    public sealed override void IngestUpdate(TRecord record, UpdateOperations operation, bool reverse)
    {
        if (operation.Sets(reverse) && Read(record).Any())
        {
            Take(record);
            QXEventDispatch.GenerateEvent(announcement);
        }
    }

    private protected abstract IEnumerable<(TSlot Slot, TItem Item)> Read(TRecord record);

    /// <summary>An empty place in a record stands for no news.</summary>
    private protected void Take(TRecord record)
    {
        foreach ((TSlot slot, TItem item) in Read(record).Where(place => !place.Item.Equals(default(TItem))))
        {
            Slots[slot] = item;
        }
    }
}
