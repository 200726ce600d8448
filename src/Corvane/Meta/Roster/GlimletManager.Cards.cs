using Corvane.Backend.Player;
using Corvane.Data.Cards;
using Corvane.Data.PowerUps;
using Tarvo.Enums;

namespace Corvane.Meta.Roster;

/// <summary>The power-ups that the player owns.</summary>
public sealed partial class GlimletManager
{
    /// <summary>Every kind of power-up, in the order of the game's data.</summary>
    public static IEnumerable<Glimlet> GlimletIDs => GlimletDefinition.GetAll().Select(definition => definition.GlimletID);

    public static GlimletState GetGlimletState(Glimlet glimlet) => PlayerStateManager.Instance!.LocalPlayerState.GetGlimletState(glimlet);

    /// <summary>Whether any card was ever brought beyond its first level.</summary>
    public static bool AnyGlimletUpgraded() => GlimletIDs.Any(glimlet => GetGlimletState(glimlet).Glimlet.Level > 1);

    /// <summary>The first card that the player owns but has in no place of the set in use, or null.</summary>
    public GlimletState? FindNewGlimlet() =>
        GlimletIDs.Select(GetGlimletState).FirstOrDefault(state => state.Glimlet.Level > 0 && !IsGlimletInCachedActiveLoadout(state.Type));

    /// <summary>The power-ups that the player has and never raced with.</summary>
    public static int CountNewGlimlets() => GlimletIDs.Select(GetGlimletState).Count(state => state is { UseCount: 0, IsUnlocked: true });

    /// <summary>The power-ups that a league brings.</summary>
    public static IReadOnlyList<GlimletDefinition> GetGlimletDefinitionsUnlockedAtTier(Tiers tier) =>
        GlimletDefinition.GetAll(powerUp => GatchaCardUtils.TryGetUnlockTier(GachaCardType.Glimlet, (int)powerUp.GlimletID, out Tiers unlock) && unlock == tier);
}
