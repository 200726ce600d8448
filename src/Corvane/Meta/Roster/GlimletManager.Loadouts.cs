using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Cards;
using Corvane.Data.PowerUps;
using Corvane.Meta.Tutorial;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Roster;

/// <summary>The player's sets of power-ups: as the server has them, and the copy that screens change.</summary>
public sealed partial class GlimletManager
{
    /// <summary>The set that screens begin with.</summary>
    public const GlimletLoadout PlayerLoadout = GlimletLoadout.Loadout1;

    /// <summary>What boxes hold for the rivals in practice.</summary>
    public const GlimletLoadout PracticeRivalLoadout = GlimletLoadout.Loadout2;

    private const string GlimletSwapCompletedFTUEActionString = "GlimletSwapCompleted";

    private readonly LoadoutCache<GlimletLoadout, CachedGlimletSlot> m_cachedLoadouts =
        new(() => GlimletLoadoutDefinition.GetAll().Select(loadout => loadout.LoadoutID), ReadLoadout, GetActiveGlimletLoadout);

    /// <summary>The sets that were put together here have become the player's own.</summary>
    public static FastAction? OnGlimletSwapComplete { get; set; }

    /// <summary>The set in use: the one that the player races with as soon as the sets are sent.</summary>
    public GlimletLoadout ActiveCachedGlimletLoadout
    {
        get => m_cachedLoadouts.Active;
        set => m_cachedLoadouts.Active = value;
    }

    private static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    public static GlimletLoadout GetActiveGlimletLoadout() => Player.ActiveGlimletLoadout;

    public static GlimletLoadoutState GetGlimletLoadoutState(GlimletLoadout loadout) => Player.GetGlimletLoadoutState(loadout);

    public static GlimletLoadoutState GetActiveGlimletLoadoutState() => Player.GetActiveGlimletLoadoutState();

    public static bool IsGlimletInLoadoutState(GlimletLoadoutState loadout, Glimlet glimlet) => loadout.GlimletSlots.ContainsValue(glimlet);

    public static bool IsGlimletInActiveLoadout(Glimlet glimlet) => IsGlimletInLoadoutState(GetActiveGlimletLoadoutState(), glimlet);

    /// <summary>Whether the player's sets still hold everything that new players begin with.</summary>
    public static bool ActiveLoadoutIsUnchanged() =>
        (DataManager.GameDefinitions?.GlimletInitialLoadout ?? []).All(first => IsGlimletInLoadoutState(GetGlimletLoadoutState(first!.GlimletLoadout), first.Glimlet));

    public CachedGlimletSlot[] GetCachedGlimletSlots(GlimletLoadout loadout) => m_cachedLoadouts.Slots[loadout];

    public CachedGlimletSlot[] GetActiveCachedGlimletSlots() => GetCachedGlimletSlots(ActiveCachedGlimletLoadout);

    public Glimlet GetGlimletInActiveSlot(GlimletSlot slot) => GetActiveCachedGlimletSlots()[GlimletSlotDefinition.Get(slot)!.Index].Glimlet;

    /// <summary>What lies in the first three places, which every player has from the start.</summary>
    public Glimlet[] GetGlimletsInActiveLoadout() => [.. new[] { GlimletSlot.Slot1, GlimletSlot.Slot2, GlimletSlot.Slot3 }.Select(GetGlimletInActiveSlot)];

    /// <summary>The place in a set that holds a power-up, or null. Without a set, the one in use counts, as below.</summary>
    public CachedGlimletSlot? GetCachedGlimletSlotForGlimlet(Glimlet glimlet, GlimletLoadout? loadout = null) =>
        Array.Find(GetCachedGlimletSlots(loadout ?? ActiveCachedGlimletLoadout), slot => slot.Glimlet == glimlet);

    /// <summary>The same by its name; 0 when the power-up is not in the set.</summary>
    public GlimletSlot GetGlimletSlotForGlimlet(Glimlet glimlet, GlimletLoadout? loadout = null) => GetCachedGlimletSlotForGlimlet(glimlet, loadout)?.GlimletSlot ?? 0;

    public bool IsGlimletInCachedLoadout(Glimlet glimlet, GlimletLoadout loadout) => GetCachedGlimletSlotForGlimlet(glimlet, loadout) is not null;

    public bool IsGlimletInCachedActiveLoadout(Glimlet glimlet) => GetCachedGlimletSlotForGlimlet(glimlet) is not null;

    public void UpdateGlimletCache(GlimletLoadout loadout, int slotIndex, Glimlet glimlet) => GetCachedGlimletSlots(loadout)[slotIndex].Glimlet = glimlet;

    /// <summary>Whether a place of a set takes a power-up: at the player's level, it may not be rarer than the place.</summary>
    public bool CanTake(GlimletLoadout loadout, int slotIndex, Glimlet glimlet) =>
        GlimletSlotRarityLookup.Get(GetCachedGlimletSlots(loadout)[slotIndex].GlimletSlot) is not { } place
        || RarityDefinition.Get(place.GetSlotRarity(PlayerDataManager.GetPlayerLevel()))?.Order >= RarityDefinition.Get(GlimletDefinition.Get(glimlet)!.Rarity)?.Order;

    /// <summary>Makes the sets that were put together here the player's own. The callback tells whether they are. What practice lends is not sent.</summary>
    public void UpdateGlimletLoadouts(Action<bool>? callback = null)
    {
        if (PracticeLoan.IsOpen && PracticeLoan.HoldsLentPowerUp())
        {
            callback?.Invoke(true);
            return;
        }
        SendGlimletLoadouts(callback);
    }

    /// <summary>Takes the player's own sets again, when those that were put together here could not be saved.</summary>
    public void RestoreCachedLoadouts() => m_cachedLoadouts.Forget();

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest(EventNames.GlimletSlotsUpdated, this);
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        base.OnDestroy();
    }

    private void SendGlimletLoadouts(Action<bool>? callback) => PlayerRequest.Post(
        Endpoints.CardsSetGlimletLoadouts,
        new SetGlimletLoadouts
        {
            ActiveGlimletLoadout = ActiveCachedGlimletLoadout,
            UpdatedLoadouts = [.. m_cachedLoadouts.Slots.Select(loadout => new UpdateGlimletLoadout
            {
                GlimletLoadout = loadout.Key,
                Updates = [.. loadout.Value.Select(slot => new UpdateGlimletSlot { GlimletSlot = slot.GlimletSlot, Glimlet = slot.Glimlet })],
            })],
        },
        UpdateTypes.UpdateGlimletLoadout,
        m_cachedLoadouts.Send(callback),
        OnSwapped);

    private static void OnSwapped()
    {
        OnGlimletSwapComplete.Invoke();
        FTUEManager.Instance.OrNull()?.FireFTUEAction(GlimletSwapCompletedFTUEActionString);
    }

    private static CachedGlimletSlot[] ReadLoadout(GlimletLoadout loadout)
    {
        Dictionary<GlimletSlot, Glimlet> chosen = GetGlimletLoadoutState(loadout).GlimletSlots;
        return [.. GlimletSlotDefinition.GetAll().OrderBy(slot => slot.Index).Select(slot => new CachedGlimletSlot(slot.SlotID) { Glimlet = chosen.GetValueOrDefault(slot.SlotID) })];
    }

    /// <summary>The server has changed the player's sets by itself, as after a login that tells it what was chosen without it.</summary>
    private void Event_GlimletSlotsUpdated()
    {
        if (!m_cachedLoadouts.IsBeingSent && !(PracticeLoan.IsOpen && PracticeLoan.HoldsLentPowerUp()))
        {
            RestoreCachedLoadouts();
        }
    }

    /// <summary>A place in a set that screens change.</summary>
    public sealed class CachedGlimletSlot(GlimletSlot slot)
    {
        public GlimletSlot GlimletSlot => slot;

        public Glimlet Glimlet { get; set; }
    }
}
