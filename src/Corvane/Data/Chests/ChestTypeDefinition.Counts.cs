using Tarvo.Enums;

namespace Corvane.Data.Chests;

/// <summary>How many cards of each kind are in the chest at least. What is not specific is drawn by lot.</summary>
public sealed partial class ChestTypeDefinition
{
    private static readonly Rarities[] s_rarities = [Rarities.Mythical, Rarities.SuperRare, Rarities.Rare, Rarities.Common];

    public int MinimumMythicalCharacterCards => GetMinimumCardsForRarity(Rarities.Mythical, GachaDrawType.Character);

    public int MinimumMythicalSpeedCards => GetMinimumCardsForRarity(Rarities.Mythical, GachaDrawType.CharacterSpeed);

    public int MinimumMythicalPowerCards => GetMinimumCardsForRarity(Rarities.Mythical, GachaDrawType.CharacterPower);

    public int MinimumMythicalTechniqueCards => GetMinimumCardsForRarity(Rarities.Mythical, GachaDrawType.CharacterTechnique);

    public int MinimumMythicalGlimletCards => GetMinimumCardsForRarity(Rarities.Mythical, GachaDrawType.Glimlet);

    public int MinimumNonSpecificMythicalCharacterCards => GetMinimumNonSpecificCharacterCards(Rarities.Mythical);

    public int MinimumNonSpecificMythicalGlimletCards => GetMinimumNonSpecificGlimletCards(Rarities.Mythical);

    public int TotalMythicalCards => GetTotalCardsByRarity(Rarities.Mythical);

    public int MinimumSuperRareCharacterCards => GetMinimumCardsForRarity(Rarities.SuperRare, GachaDrawType.Character);

    public int MinimumSuperRareSpeedCards => GetMinimumCardsForRarity(Rarities.SuperRare, GachaDrawType.CharacterSpeed);

    public int MinimumSuperRarePowerCards => GetMinimumCardsForRarity(Rarities.SuperRare, GachaDrawType.CharacterPower);

    public int MinimumSuperRareTechniqueCards => GetMinimumCardsForRarity(Rarities.SuperRare, GachaDrawType.CharacterTechnique);

    public int MinimumSuperRareGlimletCards => GetMinimumCardsForRarity(Rarities.SuperRare, GachaDrawType.Glimlet);

    public int MinimumNonSpecificSuperRareCharacterCards => GetMinimumNonSpecificCharacterCards(Rarities.SuperRare);

    public int MinimumNonSpecificSuperRareGlimletCards => GetMinimumNonSpecificGlimletCards(Rarities.SuperRare);

    public int TotalSuperRareCards => GetTotalCardsByRarity(Rarities.SuperRare);

    public int MinimumRareCharacterCards => GetMinimumCardsForRarity(Rarities.Rare, GachaDrawType.Character);

    public int MinimumRareSpeedCards => GetMinimumCardsForRarity(Rarities.Rare, GachaDrawType.CharacterSpeed);

    public int MinimumRarePowerCards => GetMinimumCardsForRarity(Rarities.Rare, GachaDrawType.CharacterPower);

    public int MinimumRareTechniqueCards => GetMinimumCardsForRarity(Rarities.Rare, GachaDrawType.CharacterTechnique);

    public int MinimumRareGlimletCards => GetMinimumCardsForRarity(Rarities.Rare, GachaDrawType.Glimlet);

    public int MinimumNonSpecificRareCharacterCards => GetMinimumNonSpecificCharacterCards(Rarities.Rare);

    public int MinimumNonSpecificRareGlimletCards => GetMinimumNonSpecificGlimletCards(Rarities.Rare);

    public int TotalRareCards => GetTotalCardsByRarity(Rarities.Rare);

    public int MinimumCommonCharacterCards => GetMinimumCardsForRarity(Rarities.Common, GachaDrawType.Character);

    public int MinimumCommonSpeedCards => GetMinimumCardsForRarity(Rarities.Common, GachaDrawType.CharacterSpeed);

    public int MinimumCommonPowerCards => GetMinimumCardsForRarity(Rarities.Common, GachaDrawType.CharacterPower);

    public int MinimumCommonTechniqueCards => GetMinimumCardsForRarity(Rarities.Common, GachaDrawType.CharacterTechnique);

    public int MinimumCommonGlimletCards => GetMinimumCardsForRarity(Rarities.Common, GachaDrawType.Glimlet);

    public int MinimumNonSpecificCommonCharacterCards => GetMinimumNonSpecificCharacterCards(Rarities.Common);

    public int MinimumNonSpecificCommonGlimletCards => GetMinimumNonSpecificGlimletCards(Rarities.Common);

    public int TotalCommonCards => GetTotalCardsByRarity(Rarities.Common);

    public int TotalCharacterCards => s_rarities.Sum(rarity => GetMinimumCardsForRarity(rarity, GachaDrawType.Character));

    public int TotalNonSpecificCharacterCards => TotalCharacterCards;

    public int TotalGlimletCards => s_rarities.Sum(rarity => GetMinimumCardsForRarity(rarity, GachaDrawType.Glimlet));

    public int TotalNonSpecificGlimletCards => TotalGlimletCards;

    public int MinimumCarPartCards => s_rarities.Where(rarity => rarity != Rarities.Mythical).Sum(rarity => GetMinimumCardsForRarity(rarity, GachaDrawType.CarPart));

    public int MinimumGoldCarParts => GetMinimumCardsForRarity(Rarities.Mythical, GachaDrawType.CarPart);

    /// <summary>All cards but the golden kart parts.</summary>
    public int TotalCards => TotalCharacterCards + TotalGlimletCards + MinimumCarPartCards;

    public int SoftCurrencyAMinimum => GetMinimumCardsFromChestSubTypes(GachaDrawType.SoftCurrencyA);

    public int SoftCurrencyAMaximum => GetMaximumCardsFromChestSubTypes(GachaDrawType.SoftCurrencyA);

    public int HardCurrencyAMinimum => GetMinimumCardsFromChestSubTypes(GachaDrawType.HardCurrencyA);

    public int HardCurrencyAMaximum => GetMaximumCardsFromChestSubTypes(GachaDrawType.HardCurrencyA);

    public int XPMinimum => GetMinimumCardsFromChestSubTypes(GachaDrawType.XP);

    public int XPMaximum => GetMaximumCardsFromChestSubTypes(GachaDrawType.XP);

    public bool ContainsVisibleCurrency => SoftCurrencyAMinimum > 0 || HardCurrencyAMinimum > 0 || XPMinimum > 0;

    /// <summary>The highest rarity of a driver's or power-up's card that is certain.</summary>
    public Rarities MaxRarityGuaranteed => Array.Find(s_rarities, rarity => GetTotalCardsByRarity(rarity) > 0) is var best && best != 0 ? best : Rarities.Common;

    /// <summary>Cards of drivers and power-ups.</summary>
    public int GetTotalCardsByRarity(Rarities rarity) =>
        s_rarities.Contains(rarity) ? GetMinimumCardsForRarity(rarity, GachaDrawType.Character) + GetMinimumCardsForRarity(rarity, GachaDrawType.Glimlet) : 0;

    public int GetMinimumCardsForRarity(Rarities rarity, GachaDrawType drawType) =>
        m_definitionData.RarityMinimums?.Sum(minimum => minimum?.Rarity == rarity && minimum.GachaDrawType == drawType ? minimum.Minimum : 0) ?? 0;

    public int GetMinimumCardsFromChestSubTypes(GachaDrawType drawType) => SubTypes.Where(subType => subType.GachaDrawType == drawType).Sum(subType => subType.TotalCardsMinimum);

    public int GetMaximumCardsFromChestSubTypes(GachaDrawType drawType) => SubTypes.Where(subType => subType.GachaDrawType == drawType).Sum(subType => subType.TotalCardsMaximum);

    private int GetMinimumNonSpecificCharacterCards(Rarities rarity) =>
        GetMinimumCardsForRarity(rarity, GachaDrawType.Character) - SpecificCharacterTuneUpCards.Where(card => card.Rarity == rarity).Sum(card => card.Delta);

    private int GetMinimumNonSpecificGlimletCards(Rarities rarity) =>
        GetMinimumCardsForRarity(rarity, GachaDrawType.Glimlet) - SpecificGlimletCards.Where(card => card.Rarity == rarity).Sum(card => card.Delta);
}
