using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>A team of drivers that a player put together.</summary>
public sealed class LoadoutState(LoadoutsCharacter record)
{
    public CharacterLoadout Type => record.Type;

    public Dictionary<CharacterSlot, Characters> CharacterSlots { get; } =
        record.CharacterSlots?.OfType<SlotsCharacter>().DistinctBy(slot => slot.Type).ToDictionary(slot => slot.Type, slot => slot.Character) ?? [];
}

/// <summary>A set of power-ups that a player put together.</summary>
public sealed class GlimletLoadoutState(LoadoutsGlimlet record)
{
    public GlimletLoadout Type => record.Type;

    public Dictionary<GlimletSlot, Glimlet> GlimletSlots { get; } =
        record.GlimletSlots?.OfType<SlotsGlimlet>().DistinctBy(slot => slot.Type).ToDictionary(slot => slot.Type, slot => slot.Glimlet) ?? [];
}
