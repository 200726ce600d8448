using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Drivers;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Roster;

/// <summary>The player's teams: as the server has them, and the copy that screens change.</summary>
public sealed partial class CharactersManager
{
    /// <summary>The team that screens begin with.</summary>
    public const CharacterLoadout PlayerLoadout = CharacterLoadout.Loadout1;

    /// <summary>The team that the player races against in practice.</summary>
    public const CharacterLoadout PracticeRivalLoadout = CharacterLoadout.Loadout2;

    private readonly LoadoutCache<CharacterLoadout, CachedCharacterSlot> m_cachedLoadouts =
        new(() => CharacterLoadoutDefinition.GetAll().Select(loadout => loadout.LoadoutID), ReadLoadout, GetActiveCharacterLoadout);

    /// <summary>The teams that are put together here have changed.</summary>
    public static FastAction? OnCachedLoadoutUpdated { get; set; }

    /// <summary>They have become the player's own.</summary>
    public static FastAction? OnCharacterSwapComplete { get; set; }

    /// <summary>The team in use: the one that the player races with as soon as the teams are sent.</summary>
    public CharacterLoadout ActiveCachedCharacterLoadout => m_cachedLoadouts.Active;

    private static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    public static CharacterLoadout GetActiveCharacterLoadout() => Player.ActiveCharacterLoadout;

    public static LoadoutState GetLoadoutState(CharacterLoadout loadout) => Player.GetLoadoutState(loadout);

    public static LoadoutState GetActiveLoadoutState() => Player.GetActiveLoadoutState();

    public static bool IsCharacterInLoadoutState(LoadoutState loadout, Characters character) => loadout.CharacterSlots.ContainsValue(character);

    public static bool IsCharacterInActiveLoadout(Characters character) => IsCharacterInLoadoutState(GetActiveLoadoutState(), character);

    /// <summary>Whether the player's teams still hold everybody whom new players begin with.</summary>
    public static bool ActiveLoadoutIsUnchanged() =>
        (DataManager.GameDefinitions?.CharacterInitialLoadout ?? []).All(first => IsCharacterInLoadoutState(GetLoadoutState(first!.CharacterLoadout), first.Character));

    public void SwitchActiveCachedCharacterLoadout(CharacterLoadout loadout)
    {
        m_cachedLoadouts.Active = loadout;
        OnCachedLoadoutUpdated.Invoke();
    }

    /// <summary>The places of a team; the first one drives.</summary>
    public CachedCharacterSlot[] GetCachedCharacterSlots(CharacterLoadout loadout) => m_cachedLoadouts.Slots[loadout];

    public CachedCharacterSlot[] GetActiveCachedCharacterSlots() => GetCachedCharacterSlots(ActiveCachedCharacterLoadout);

    public Characters GetCharacterInActiveSlot(CharacterSlot slot) => GetActiveCachedCharacterSlots()[CharacterSlotDefinition.Get(slot)!.Index].Character;

    /// <summary>The driver whom the player races with.</summary>
    public Characters GetCurrentCharacter() => GetCharacterInActiveSlot(CharacterSlot.Slot1);

    public Characters[] GetCharactersInActiveLoadout() => [.. GetActiveCachedCharacterSlots().Select(slot => slot.Character)];

    /// <summary>The place of this very driver in the team in use; -1 when there is none.</summary>
    public int GetLoadoutCharacterSlotIndex(Characters character) => Array.IndexOf(GetCharactersInActiveLoadout(), character);

    public bool IsCharacterInCachedActiveLoadout(Characters character) => GetLoadoutCharacterSlotIndex(character) >= 0;

    public bool IsLoadoutCharacterDriver(Characters character) => GetLoadoutCharacterSlotIndex(character) == 0;

    /// <summary>The place of a driver, or of a variant of it, in a team; -1 when there is none.</summary>
    public int GetCachedCharacterSlotIndex(CharacterLoadout loadout, Characters character) =>
        Array.FindIndex(GetCachedCharacterSlots(loadout), slot => DoVariantBasesMatch(slot.Character, character));

    public void UpdateCharacterCache(CharacterLoadout loadout, int slotIndex, Characters character)
    {
        GetCachedCharacterSlots(loadout)[slotIndex].Character = character;
        OnCachedLoadoutUpdated.Invoke();
    }

    /// <summary>Puts a new driver in an old one's place. When it is in the team already, the two change places, and that is the answer.</summary>
    public bool SwitchCharacterCache(CharacterLoadout loadout, Characters oldCharacter, Characters newCharacter)
    {
        int from = GetCachedCharacterSlotIndex(loadout, oldCharacter), to = GetCachedCharacterSlotIndex(loadout, newCharacter);
        if (to >= 0)
        {
            UpdateCharacterCache(loadout, to, oldCharacter);
        }
        if (from >= 0)
        {
            UpdateCharacterCache(loadout, from, newCharacter);
        }
        return to >= 0;
    }

    /// <summary>Makes the teams that were put together here the player's own. The callback tells whether they are. What practice lends is not sent.</summary>
    public void UpdateCharacterLoadouts(Action<bool>? callback = null)
    {
        if (PracticeLoan.IsOpen && PracticeLoan.HoldsLentDriver())
        {
            callback?.Invoke(true);
            return;
        }
        SendCharacterLoadouts(callback);
    }

    /// <summary>Takes the player's own teams again, when those that were put together here could not be saved.</summary>
    public void RestoreCachedLoadouts()
    {
        m_cachedLoadouts.Forget();
        OnCachedLoadoutUpdated.Invoke();
    }

    protected override void Awake()
    {
        base.Awake();
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        QXEventDispatch.RegisterInterest(EventNames.CharacterSlotsUpdated, this);
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        base.OnDestroy();
    }

    private void SendCharacterLoadouts(Action<bool>? callback) => PlayerRequest.Post(
        Endpoints.CardsSetCharacterLoadouts,
        new SetCharacterLoadouts
        {
            ActiveCharacterLoadout = ActiveCachedCharacterLoadout,
            UpdatedLoadouts = [.. m_cachedLoadouts.Slots.Select(loadout => new UpdateCharacterLoadout
            {
                CharacterLoadout = loadout.Key,
                Updates = [.. loadout.Value.Select(slot => new UpdateCharacterSlot { CharacterSlot = slot.CharacterSlot, Character = slot.Character })],
            })],
        },
        UpdateTypes.UpdateCharacterLoadout,
        m_cachedLoadouts.Send(callback),
        () => OnCharacterSwapComplete.Invoke());

    /// <summary>A place whose driver only newer versions know goes to somebody else.</summary>
    private static CachedCharacterSlot[] ReadLoadout(CharacterLoadout loadout)
    {
        Dictionary<CharacterSlot, Characters> chosen = new(GetLoadoutState(loadout).CharacterSlots);
        foreach (CharacterSlotDefinition slot in CharacterSlotDefinition.GetAll().Where(slot => CharacterDefinition.Get(chosen.GetValueOrDefault(slot.SlotID)) is null))
        {
            chosen[slot.SlotID] = CharacterDefinition.GetAll().FirstOrDefault(other => !chosen.ContainsValue(other.CharacterID))?.CharacterID ?? 0;
        }
        return [.. CharacterSlotDefinition.GetAll().OrderBy(slot => slot.Index).Select(slot => new CachedCharacterSlot(slot.SlotID) { Character = chosen[slot.SlotID] })];
    }

    /// <summary>The server has changed the player's teams by itself, as after a login that tells it what was chosen without it.</summary>
    private void Event_CharacterSlotsUpdated()
    {
        if (!m_cachedLoadouts.IsBeingSent && !(PracticeLoan.IsOpen && PracticeLoan.HoldsLentDriver()))
        {
            RestoreCachedLoadouts();
        }
    }

    /// <summary>A place in a team that screens change.</summary>
    public sealed class CachedCharacterSlot(CharacterSlot slot)
    {
        public CharacterSlot CharacterSlot => slot;

        public Characters Character { get; set; }
    }
}
