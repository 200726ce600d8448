using Tarvo.Enums;

namespace Corvane.Data.Cards;

/// <summary>A place in a set of power-ups.</summary>
public sealed class GlimletSlotDefinition(ClientDataApi.GlimletSlotDefinition record) : DataDefinition<GlimletSlot, GlimletSlotDefinition>
{
    public GlimletSlot SlotID => record.GlimletSlot;

    public int Index => record.Index;
}
