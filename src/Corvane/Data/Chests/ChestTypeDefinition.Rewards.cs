using Corvane.Data.Rewards;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Data.Chests;

/// <summary>What is in the chest, as lists that screens show.</summary>
public sealed partial class ChestTypeDefinition
{
    private List<ViewRewardParameters>? m_externalRewardViewParamList;
    private List<ViewRewardParameters>? m_externalSimpleRewardViewParamList;

    /// <summary>All rewards; the simple list counts cards by their rarity in place of naming them. Callers share it.</summary>
    public List<ViewRewardParameters> GetAllRewardViewParameters(bool simplified) => simplified
        ? m_externalSimpleRewardViewParamList ??= [.. Currencies(), .. WholeDrivers(), .. CardsByRarity(GetMinimumCardsForRarity), .. KartParts()]
        : m_externalRewardViewParamList ??= [.. Currencies(), .. WholeDrivers(), .. NamedCards(), .. CardsByRarity(GetMinimumNonSpecificCards), .. KartParts()];

    private int GetMinimumNonSpecificCards(Rarities rarity, GachaDrawType drawType) =>
        drawType == GachaDrawType.Character ? GetMinimumNonSpecificCharacterCards(rarity) : GetMinimumNonSpecificGlimletCards(rarity);

    private IEnumerable<ViewRewardParameters> Currencies() =>
        from currency in new[] { (Draw: GachaDrawType.HardCurrencyA, Resource: Resource.HardCurrencyA), (Draw: GachaDrawType.SoftCurrencyA, Resource: Resource.SoftCurrencyA), (Draw: GachaDrawType.XP, Resource: Resource.XP) }
        let minimum = GetMinimumCardsFromChestSubTypes(currency.Draw)
        where minimum > 0
        select new ViewRewardParameters(currency.Draw, minimum, GetMaximumCardsFromChestSubTypes(currency.Draw)) { TargetResource = currency.Resource };

    private IEnumerable<ViewRewardParameters> WholeDrivers() =>
        SpecificCharacterCards.Select(driver => new ViewRewardParameters(GachaDrawType.Character, driver.Delta) { TargetCharacter = driver.Character });

    private IEnumerable<ViewRewardParameters> NamedCards() =>
    [
        .. SpecificCharacterTuneUpCards.Select(card => new ViewRewardParameters(card.Drawype, card.Delta) { TuneUpCardType = card.TuneUpCardType, TargetCharacter = card.Character }),
        .. SpecificGlimletCards.Select(card => new ViewRewardParameters(GachaDrawType.Glimlet, card.Delta) { TargetGlimlet = card.Glimlet }),
    ];

    private static IEnumerable<ViewRewardParameters> CardsByRarity(Func<Rarities, GachaDrawType, int> count) =>
        from rarity in s_rarities
        from drawType in new[] { GachaDrawType.Character, GachaDrawType.Glimlet }
        let cards = count(rarity, drawType)
        where cards > 0
        select new ViewRewardParameters(drawType, cards) { Rarity = rarity };

    private IEnumerable<ViewRewardParameters> KartParts() =>
        from part in new[] { (Count: MinimumCarPartCards, Rarity: Rarities.Common), (Count: MinimumGoldCarParts, Rarity: Rarities.Mythical) }
        where part.Count > 0
        select new ViewRewardParameters(GachaDrawType.CarPart, part.Count) { Rarity = part.Rarity };
}
