using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Cards;
using Tarvo.Enums;

namespace Corvane.Meta.Roster;

/// <summary>What the player owns, and which power-up lies in which set.</summary>
public sealed partial class GlimletManager
{
    /// <summary>Every kind of power-up, in the order of the game's data.</summary>
    public static IEnumerable<Glimlet> GlimletIDs => GlimletDefinition.GetAll().Select(definition => definition.GlimletID);

    /// <summary>The set that screens show as the one in use.</summary>
    public GlimletLoadout ActiveCachedGlimletLoadout { get; set; } = PlayerLoadout;

    public static GlimletLoadout GetActiveGlimletLoadout() => PlayerStateManager.Instance!.LocalPlayerState.ActiveGlimletLoadout;

    public static GlimletLoadoutState GetGlimletLoadoutState(GlimletLoadout loadout) => PlayerStateManager.Instance!.LocalPlayerState.GetGlimletLoadoutState(loadout);

    public static GlimletLoadoutState GetActiveGlimletLoadoutState() => GetGlimletLoadoutState(GetActiveGlimletLoadout());

    public static bool IsGlimletInLoadoutState(GlimletLoadoutState loadout, Glimlet glimlet) => loadout.GlimletSlots.ContainsValue(glimlet);

    public static bool IsGlimletInActiveLoadout(Glimlet glimlet) => IsGlimletInLoadoutState(GetActiveGlimletLoadoutState(), glimlet);

    /// <summary>Whether any card was ever brought beyond its first level.</summary>
    public static bool AnyGlimletUpgraded() => GlimletIDs.Any(glimlet => GetGlimletState(glimlet).Glimlet.Level > 1);

    public CachedGlimletSlot[] GetActiveCachedGlimletSlots() => GetCachedGlimletSlots(ActiveCachedGlimletLoadout);

    public Glimlet GetGlimletInActiveSlot(GlimletSlot slot) => GetActiveCachedGlimletSlots()[GlimletSlotDefinition.Get(slot)!.Index].Glimlet;

    /// <summary>The place in a set that holds a power-up, or null.</summary>
    public CachedGlimletSlot? GetCachedGlimletSlotForGlimlet(Glimlet glimlet, GlimletLoadout loadout) => Array.Find(GetCachedGlimletSlots(loadout), slot => slot.Glimlet == glimlet);

    /// <summary>The same by its name; 0 when the power-up is not in the set.</summary>
    public GlimletSlot GetGlimletSlotForGlimlet(Glimlet glimlet, GlimletLoadout loadout) => GetCachedGlimletSlotForGlimlet(glimlet, loadout)?.GlimletSlot ?? 0;

    public bool IsGlimletInCachedActiveLoadout(Glimlet glimlet) => IsGlimletInCachedLoadout(glimlet, ActiveCachedGlimletLoadout);

    /// <summary>The first card that the player owns but has in no place of the set in use, or null.</summary>
    public GlimletState? FindNewGlimlet() =>
        GlimletIDs.Select(GetGlimletState).FirstOrDefault(state => state.Glimlet.Level > 0 && !IsGlimletInCachedActiveLoadout(state.Type));
}
