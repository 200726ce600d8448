using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>A team of drivers that a player put together.</summary>
public sealed class LoadoutState : StateValueContainer<LoadoutsCharacter>
{
    public LoadoutState(LoadoutsCharacter record)
    {
        Type = record.Type;
        Take(record);
    }

    public CharacterLoadout Type { get; }

    public Dictionary<CharacterSlot, Characters> CharacterSlots { get; } = [];

    /// <summary>Replaces the drivers that the record names.</summary>
    public override void IngestUpdate(LoadoutsCharacter record, UpdateOperations operation, bool reverse)
    {
        if (operation.Sets(reverse) && record.CharacterSlots is { Length: > 0 })
        {
            Take(record);
            QXEventDispatch.GenerateEvent("CharacterSlotsUpdated");
        }
    }

    public override LoadoutsCharacter ToRecord() =>
        new() { Type = Type, CharacterSlots = [.. CharacterSlots.Select(slot => new SlotsCharacter { Type = slot.Key, Character = slot.Value })] };

    private void Take(LoadoutsCharacter record)
    {
        foreach (SlotsCharacter slot in record.CharacterSlots?.OfType<SlotsCharacter>().Where(slot => slot.Character != 0) ?? [])
        {
            CharacterSlots[slot.Type] = slot.Character;
        }
    }
}
