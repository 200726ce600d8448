using System.Diagnostics.CodeAnalysis;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.Drivers;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Roster;

/// <summary>The roster of drivers, and the teams that the player is putting together: a copy that screens change.</summary>
public sealed partial class CharactersManager : ComponentSingleton<CharactersManager>
{
    /// <summary>The team that the player races with.</summary>
    public const CharacterLoadout PlayerLoadout = CharacterLoadout.Loadout1;

    /// <summary>The team that the player races against in practice.</summary>
    public const CharacterLoadout PracticeRivalLoadout = CharacterLoadout.Loadout2;

    /// <summary>The teams that are put together here have changed.</summary>
    public static FastAction? OnCachedLoadoutUpdated { get; set; }

    /// <summary>They have become the player's own.</summary>
    public static FastAction? OnCharacterSwapComplete { get; set; }

    /// <summary>The drivers on offer, in the order of the data.</summary>
    public IReadOnlyList<Characters> ClientVisibleCharacterIDs { get; } =
        [.. CharacterDefinition.GetAll().Where(driver => driver.VisibleToPlayer).Select(driver => driver.CharacterID)];

    [AllowNull]
    private Dictionary<CharacterLoadout, CachedCharacterSlot[]> CachedLoadouts
    {
        get => field ??= CharacterLoadoutDefinition.GetAll().ToDictionary(loadout => loadout.LoadoutID, ReadLoadout);
        set;
    }

    public static CharacterState GetCharacterState(Characters character) => PlayerStateManager.Instance!.LocalPlayerState.GetCharacterState(character);

    /// <summary>The places of a team; the first one drives.</summary>
    public CachedCharacterSlot[] GetCachedCharacterSlots(CharacterLoadout loadout) => CachedLoadouts[loadout];

    /// <summary>The driver whom the player races with.</summary>
    public Characters GetCurrentCharacter() => GetCachedCharacterSlots(PlayerLoadout)[0].Character;

    public void UpdateCharacterCache(CharacterLoadout loadout, int slotIndex, Characters character)
    {
        CachedLoadouts[loadout][slotIndex].Character = character;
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

    /// <summary>Makes the teams that were put together here the player's own. The callback tells whether they are.</summary>
    public void UpdateCharacterLoadouts(Action<bool>? callback = null) => RESTQueue.PostWithAuthorization(
        Endpoints.CardsSetCharacterLoadouts,
        new SetCharacterLoadouts
        {
            ActiveCharacterLoadout = PlayerLoadout,
            UpdatedLoadouts = [.. CachedLoadouts.Select(loadout => new UpdateCharacterLoadout
            {
                CharacterLoadout = loadout.Key,
                Updates = [.. loadout.Value.Select(slot => new UpdateCharacterSlot { CharacterSlot = slot.CharacterSlot, Character = slot.Character })],
            })],
        },
        RESTDispatch.CreateBinaryResponseHandler(UpdateTypes.UpdateCharacterLoadout, (_, update, _) =>
        {
            callback?.Invoke(update is not null);
            if (update is not null)
            {
                OnCharacterSwapComplete.Invoke();
            }
        }));

    /// <summary>Takes the player's own teams again, when those that were put together here could not be saved.</summary>
    public void RestoreCachedLoadouts()
    {
        CachedLoadouts = null;
        OnCachedLoadoutUpdated.Invoke();
    }

    /// <summary>The place of a driver, or of a variant of it, in a team; -1 when there is none.</summary>
    public int GetCachedCharacterSlotIndex(CharacterLoadout loadout, Characters character) =>
        Array.FindIndex(GetCachedCharacterSlots(loadout), slot => DoVariantBasesMatch(slot.Character, character));

    /// <summary>Whether two drivers are the same one, dressed differently.</summary>
    public static bool DoVariantBasesMatch(Characters first, Characters second) =>
        CharacterDefinition.Get(first) is { } one && one.VariantBaseID == CharacterDefinition.Get(second)?.VariantBaseID;

    private static CachedCharacterSlot[] ReadLoadout(CharacterLoadoutDefinition loadout)
    {
        Dictionary<CharacterSlot, Characters> chosen = PlayerStateManager.Instance!.LocalPlayerState.GetLoadoutState(loadout.LoadoutID).CharacterSlots;
        return [.. CharacterSlotDefinition.GetAll().OrderBy(slot => slot.Index).Select(slot => new CachedCharacterSlot(slot.SlotID) { Character = chosen.GetValueOrDefault(slot.SlotID) })];
    }

    /// <summary>A place in a team that screens change.</summary>
    public sealed class CachedCharacterSlot(CharacterSlot slot)
    {
        public CharacterSlot CharacterSlot => slot;

        public Characters Character { get; set; }
    }
}
