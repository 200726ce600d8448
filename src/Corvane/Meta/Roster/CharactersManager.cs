using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.Cards;
using Corvane.Data.Drivers;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Roster;

/// <summary>The roster of drivers. The other files hold the player's teams, how drivers get better, and how they go together.</summary>
public sealed partial class CharactersManager : ComponentSingleton<CharactersManager>
{
    /// <summary>The drivers on offer, in the order of the data.</summary>
    public IReadOnlyList<Characters> ClientVisibleCharacterIDs { get; } =
        [.. CharacterDefinition.GetAll().Where(driver => driver.VisibleToPlayer).Select(driver => driver.CharacterID)];

    public static CharacterState GetCharacterState(Characters character) => PlayerStateManager.Instance!.LocalPlayerState.GetCharacterState(character);

    public bool IsCharacterVisible(Characters character) => ClientVisibleCharacterIDs.Contains(character);

    /// <summary>The first driver on offer whom the player has and who is in no place of the team in use; null when there is none.</summary>
    public CharacterState? FindNewCharacter() =>
        ClientVisibleCharacterIDs.Select(GetCharacterState).FirstOrDefault(driver => !driver.IsLocked && !IsCharacterInCachedActiveLoadout(driver.Type));

    /// <summary>The drivers that the player has never raced with.</summary>
    public static int CountNewCharacters() => CharacterDefinition.GetAll().Count(driver => GetCharacterState(driver.CharacterID) is { UseCount: 0, IsLocked: false });

    /// <summary>The drivers whom a league brings.</summary>
    public static IReadOnlyList<CharacterDefinition> GetCharacterDefinitionsUnlockedAtTier(Tiers tier) =>
        [.. CharacterDefinition.GetAll().Where(driver => GatchaCardUtils.TryGetUnlockTier(GachaCardType.CharacterSpeed, (int)driver.CharacterID, out Tiers unlock) && unlock == tier)];

    /// <summary>Whether two drivers are the same one, dressed differently.</summary>
    public static bool DoVariantBasesMatch(Characters first, Characters second) =>
        CharacterDefinition.Get(first) is { } one && one.VariantBaseID == CharacterDefinition.Get(second)?.VariantBaseID;
}
