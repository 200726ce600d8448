using Tarvo.Enums;

namespace Corvane.Data.Drivers;

/// <summary>A place in such a team; the first one drives.</summary>
public sealed class CharacterSlotDefinition(ClientDataApi.CharacterSlotDefinition record) : DataDefinition<CharacterSlot, CharacterSlotDefinition>
{
    public CharacterSlot SlotID => record.CharacterSlot;

    public int Index => record.Index;
}
