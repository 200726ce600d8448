using System.Diagnostics.CodeAnalysis;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data.Cards;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Roster;

/// <summary>The sets of power-ups that the player is putting together: a copy that screens change.</summary>
public sealed partial class GlimletManager
{
    /// <summary>What boxes hold for the player's team.</summary>
    public const GlimletLoadout PlayerLoadout = GlimletLoadout.Loadout1;

    /// <summary>What they hold for the rivals in practice.</summary>
    public const GlimletLoadout PracticeRivalLoadout = GlimletLoadout.Loadout2;

    /// <summary>The sets that were put together here have become the player's own.</summary>
    public static FastAction? OnGlimletSwapComplete { get; set; }

    [AllowNull]
    private Dictionary<GlimletLoadout, CachedGlimletSlot[]> CachedLoadouts
    {
        get => field ??= GlimletLoadoutDefinition.GetAll().ToDictionary(loadout => loadout.LoadoutID, ReadLoadout);
        set;
    }

    public static GlimletState GetGlimletState(Glimlet glimlet) => PlayerStateManager.Instance!.LocalPlayerState.GetGlimletState(glimlet);

    public CachedGlimletSlot[] GetCachedGlimletSlots(GlimletLoadout loadout) => CachedLoadouts[loadout];

    public void UpdateGlimletCache(GlimletLoadout loadout, int slotIndex, Glimlet glimlet) => CachedLoadouts[loadout][slotIndex].Glimlet = glimlet;

    /// <summary>Makes the sets that were put together here the player's own. The callback tells whether they are.</summary>
    public void UpdateGlimletLoadouts(Action<bool>? callback = null) => RESTQueue.PostWithAuthorization(
        Endpoints.CardsSetGlimletLoadouts,
        new SetGlimletLoadouts
        {
            ActiveGlimletLoadout = PlayerLoadout,
            UpdatedLoadouts = [.. CachedLoadouts.Select(loadout => new UpdateGlimletLoadout
            {
                GlimletLoadout = loadout.Key,
                Updates = [.. loadout.Value.Select(slot => new UpdateGlimletSlot { GlimletSlot = slot.GlimletSlot, Glimlet = slot.Glimlet })],
            })],
        },
        RESTDispatch.CreateBinaryResponseHandler(UpdateTypes.UpdateGlimletLoadout, (_, update, _) =>
        {
            callback?.Invoke(update is not null);
            if (update is not null)
            {
                OnGlimletSwapComplete.Invoke();
            }
        }));

    /// <summary>Takes the player's own sets again, when those that were put together here could not be saved.</summary>
    public void RestoreCachedLoadouts() => CachedLoadouts = null;

    public bool IsGlimletInCachedLoadout(Glimlet glimlet, GlimletLoadout loadout) => Array.Exists(CachedLoadouts[loadout], slot => slot.Glimlet == glimlet);

    private static CachedGlimletSlot[] ReadLoadout(GlimletLoadoutDefinition loadout)
    {
        Dictionary<GlimletSlot, Glimlet> chosen = PlayerStateManager.Instance!.LocalPlayerState.GetGlimletLoadoutState(loadout.LoadoutID).GlimletSlots;
        return [.. GlimletSlotDefinition.GetAll().OrderBy(slot => slot.Index).Select(slot => new CachedGlimletSlot(slot.SlotID) { Glimlet = chosen.GetValueOrDefault(slot.SlotID) })];
    }

    /// <summary>A place in a set that screens change.</summary>
    public sealed class CachedGlimletSlot(GlimletSlot slot)
    {
        public GlimletSlot GlimletSlot => slot;

        public Glimlet Glimlet { get; set; }
    }
}
