using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>A set of power-ups that a player put together.</summary>
public sealed class GlimletLoadoutState : SlotsState<LoadoutsGlimlet, GlimletSlot, Glimlet>
{
    public GlimletLoadoutState(LoadoutsGlimlet record) : base("GlimletSlotsUpdated")
    {
        Type = record.Type;
        Take(record);
    }

    public GlimletLoadout Type { get; }

    public Dictionary<GlimletSlot, Glimlet> GlimletSlots => Slots;

    public override LoadoutsGlimlet ToRecord() =>
        new() { Type = Type, GlimletSlots = [.. GlimletSlots.Select(slot => new SlotsGlimlet { Type = slot.Key, Glimlet = slot.Value })] };

    private protected override IEnumerable<(GlimletSlot Slot, Glimlet Item)> Read(LoadoutsGlimlet record) =>
        (record.GlimletSlots ?? []).OfType<SlotsGlimlet>().Select(slot => (slot.Type, slot.Glimlet));
}
