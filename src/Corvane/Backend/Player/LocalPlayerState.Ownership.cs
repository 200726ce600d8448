using Corvane.Data.Chests;
using Corvane.Data.Profile;
using Tarvo.Enums;
using StoreBundleContent = ClientDataApi.StoreBundleContent;

namespace Corvane.Backend.Player;

/// <summary>What of an offer the player has already, so that nobody buys for nothing.</summary>
public sealed partial class LocalPlayerState
{
    /// <summary>Whether the player could use nothing more of what an offer holds.</summary>
    public bool IsBundlePurchased(StoreBundleContent content) => content.Category switch
    {
        StoreBundleCategory.Glimlet => GetGlimletState((Glimlet)content.Item).CardsRequiredForMaxLevel == 0,
        StoreBundleCategory.Character => !GetCharacterState((Characters)content.Item).IsLocked,
        StoreBundleCategory.CarPart => !GetCarPartState((CarPart)content.Item).IsLocked,
        StoreBundleCategory.ProfileItem => IsForOnce((ProfileItem)content.Item) && Owns((ProfileItem)content.Item),
        StoreBundleCategory.Chest => ChestDefinitions.GetChestTypeDefinition((ChestType)content.Item) is { } chest && DetermineChestContentsOwned(chest),
        StoreBundleCategory.ChestCategory =>
            ChestDefinitions.GetChestTypeDefinition(ChestDefinitions.GetChestTypeFromCategory((ChestCategory)content.Item, Tier)) is { } chest && DetermineChestContentsOwned(chest),
        _ => false,
    };

    /// <summary>Whether the player could use nothing of what is always in a chest. A chest that holds nothing for certain counts as owned.</summary>
    public bool DetermineChestContentsOwned(ChestTypeDefinition chest) =>
        chest.SpecificCarParts.TrueForAll(part => !GetCarPartState(part.CarPart).IsLocked)
        && chest.SpecificGlimletCards.TrueForAll(card => GetGlimletState(card.Glimlet).IsMaxLevel)
        && chest.SpecificProfileItems.TrueForAll(item => !IsForOnce(item.ProfileItem) || Owns(item.ProfileItem));

    /// <summary>Frames and patterns are had or not; of other items there is more than one stage.</summary>
    private static bool IsForOnce(ProfileItem item) => ProfileItemDefinition.GetProfileItemType(item) is ProfileItemType.ProfileFrame or ProfileItemType.ProfilePattern;

    private bool Owns(ProfileItem item) => !GetProfileItemState(item).IsLocked();
}
