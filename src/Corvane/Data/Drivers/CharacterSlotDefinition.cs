using Tarvo.Enums;

namespace Corvane.Data.Drivers;

/// <summary>A place in a team of drivers; the player drives the first one.</summary>
public sealed class CharacterSlotDefinition(ClientDataApi.CharacterSlotDefinition record) : DataDefinition<CharacterSlot, CharacterSlotDefinition>
{
    public CharacterSlot SlotID => record.CharacterSlot;

    public int Index => record.Index;
}
