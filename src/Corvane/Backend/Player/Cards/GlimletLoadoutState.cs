using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>A set of power-ups that a player put together.</summary>
public sealed class GlimletLoadoutState : StateValueContainer<LoadoutsGlimlet>
{
    public GlimletLoadoutState(LoadoutsGlimlet record)
    {
        Type = record.Type;
        Take(record);
    }

    public GlimletLoadout Type { get; }

    public Dictionary<GlimletSlot, Glimlet> GlimletSlots { get; } = [];

    /// <summary>Replaces the power-ups that the record names.</summary>
    public override void IngestUpdate(LoadoutsGlimlet record, UpdateOperations operation, bool reverse)
    {
        if (operation.Sets(reverse) && record.GlimletSlots is { Length: > 0 })
        {
            Take(record);
            QXEventDispatch.GenerateEvent("GlimletSlotsUpdated");
        }
    }

    public override LoadoutsGlimlet ToRecord() =>
        new() { Type = Type, GlimletSlots = [.. GlimletSlots.Select(slot => new SlotsGlimlet { Type = slot.Key, Glimlet = slot.Value })] };

    private void Take(LoadoutsGlimlet record)
    {
        foreach (SlotsGlimlet slot in record.GlimletSlots?.OfType<SlotsGlimlet>().Where(slot => slot.Glimlet != 0) ?? [])
        {
            GlimletSlots[slot.Type] = slot.Glimlet;
        }
    }
}
