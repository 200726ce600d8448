using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>A team of drivers that a player put together.</summary>
public sealed class LoadoutState : SlotsState<LoadoutsCharacter, CharacterSlot, Characters>
{
    public LoadoutState(LoadoutsCharacter record) : base("CharacterSlotsUpdated")
    {
        Type = record.Type;
        Take(record);
    }

    public CharacterLoadout Type { get; }

    public Dictionary<CharacterSlot, Characters> CharacterSlots => Slots;

    public override LoadoutsCharacter ToRecord() =>
        new() { Type = Type, CharacterSlots = [.. CharacterSlots.Select(slot => new SlotsCharacter { Type = slot.Key, Character = slot.Value })] };

    private protected override IEnumerable<(CharacterSlot Slot, Characters Item)> Read(LoadoutsCharacter record) =>
        (record.CharacterSlots ?? []).OfType<SlotsCharacter>().Select(slot => (slot.Type, slot.Character));
}
