/*
 * Holds the pictures of one kind of reward card, sorted by rarity. The constructor copies them
 * from the data record into a dictionary, and the three sprite methods look them up there and
 * resolve the asset on each call. The static lookups translate a draw type or a store category
 * into a kind of visual, so that CharacterSpeed leads to the Speed look from either enum.
 */
using Tarvo.Enums;
using Image = ClientDataApi.Image;

namespace Corvane.Data.Cards;

/// <summary>How a card looks that the player has just won or bought.</summary>
public sealed class CardRewardVisualDefinition : DataDefinition<CardRewardVisuals, CardRewardVisualDefinition>
{
    /// <summary>
    /// Filled only in the constructor. A null value and a missing key read alike: no picture.
    /// </summary>
    private readonly Dictionary<Rarities, Image?> m_images = [];

    public CardRewardVisualDefinition(ClientDataApi.CardRewardVisualDefinition record)
    {
        VisualType = record.CardRewardVisual;
        // A record without rarities leaves the dictionary empty, and OfType drops null entries, so
        // the loop body needs no null check.
        foreach (ClientDataApi.CardRewardVisualRarityDefinition rarity in record.Rarities?.OfType<ClientDataApi.CardRewardVisualRarityDefinition>() ?? [])
        {
            // The indexer lets the last entry win when a rarity comes twice, where Add would
            // throw.
            m_images[rarity.Rarity] = rarity.Image;
        }
    }

    public CardRewardVisuals VisualType { get; }

    /// <summary>The look of what a draw gives, or null.</summary>
    public static CardRewardVisualDefinition? Get(GachaDrawType type) => type switch
    {
        GachaDrawType.Glimlet => Get(CardRewardVisuals.Glimlet),
        GachaDrawType.Character => Get(CardRewardVisuals.Character),
        GachaDrawType.CharacterSpeed => Get(CardRewardVisuals.Speed),
        GachaDrawType.CharacterTechnique => Get(CardRewardVisuals.Technique),
        GachaDrawType.CharacterPower => Get(CardRewardVisuals.Power),
        GachaDrawType.CarPart => Get(CardRewardVisuals.CarPart),
        _ => null,
    };

    /// <summary>The look of what a bundle gives, or null.</summary>
    public static CardRewardVisualDefinition? Get(StoreBundleCategory category) => category switch
    {
        StoreBundleCategory.Glimlet => Get(CardRewardVisuals.Glimlet),
        StoreBundleCategory.Character => Get(CardRewardVisuals.Character),
        StoreBundleCategory.CharacterSpeed => Get(CardRewardVisuals.Speed),
        StoreBundleCategory.CharacterTechnique => Get(CardRewardVisuals.Technique),
        StoreBundleCategory.CharacterPower => Get(CardRewardVisuals.Power),
        StoreBundleCategory.CarPart => Get(CardRewardVisuals.CarPart),
        StoreBundleCategory.RandomCarPart => Get(CardRewardVisuals.RandomCarPart),
        StoreBundleCategory.RandomCarPartSet => Get(CardRewardVisuals.RandomCarPartSet),
        StoreBundleCategory.RandomCarPartGold => Get(CardRewardVisuals.RandomCarPartGold),
        StoreBundleCategory.RandomCarPartSetGold => Get(CardRewardVisuals.RandomCarPartSetGold),
        _ => null,
    };

    /// <summary>
    /// Null for a rarity without an image; the null-conditional then skips the whole chain,
    /// including the asset lookup.
    /// </summary>
    public Sprite? MainIcon(Rarities rarity) => m_images.GetValueOrDefault(rarity)?.Icon.Asset<Sprite>();

    public Sprite? SecondaryIconSprite(Rarities rarity) => m_images.GetValueOrDefault(rarity)?.SecondaryIcon.Asset<Sprite>();

    public Sprite? Frame(Rarities rarity) => m_images.GetValueOrDefault(rarity)?.CardFrame.Asset<Sprite>();
}
