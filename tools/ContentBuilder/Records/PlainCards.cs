using ClientDataApi;
using Tarvo.Enums;

namespace ContentBuilder.Records;

/// <summary>
/// Boxes name by cards what they hold. Designers write the cards that tell something more: how a driver is won, and which power-ups can be drawn.
/// Everything else gets a plain one here, in its own rarity.
/// </summary>
internal static class PlainCards
{
    private const string DriverCard = "Character";

    private static readonly GachaCardType[] s_driverCards = [GachaCardType.CharacterSpeed, GachaCardType.CharacterPower, GachaCardType.CharacterTechnique];

    public static void AddTo(GameDefinitions definitions)
    {
        GachaCardDefinition?[] written = definitions.GachaCards ?? [];
        definitions.GachaCards = [.. written.Concat(All(definitions)).DistinctBy(card => card!.GachaCard)];
    }

    /// <summary>A card has the name of its thing, and so the same number.</summary>
    private static IEnumerable<GachaCardDefinition> All(GameDefinitions definitions) =>
        from card in Currencies(definitions).Concat(DriverCards(definitions)).Concat(KartParts(definitions)).Concat(Looks(definitions))
        where Enum.IsDefined(card.GachaCard)
        select card;

    private static IEnumerable<GachaCardDefinition> Currencies(GameDefinitions definitions) =>
        from kind in definitions.GachaCardType ?? []
        select Card((GachaCard)(int)kind.GachaCardType, kind.GachaCardType, (int)kind.GachaCardType, Rarities.Common);

    private static IEnumerable<GachaCardDefinition> DriverCards(GameDefinitions definitions) =>
        from driver in definitions.CharacterCards ?? []
        from kind in s_driverCards
        let card = Enum.TryParse($"{driver.Character}{$"{kind}"[DriverCard.Length..]}", out GachaCard known) ? known : 0     // it may be new, or mistyped
        select Card(card, kind, (int)driver.Character, Rarities.Common);

    private static IEnumerable<GachaCardDefinition> KartParts(GameDefinitions definitions) =>
        from part in definitions.CarParts ?? []
        select Card((GachaCard)(int)part.CarPart, GachaCardType.CarPart, (int)part.CarPart, part.Rarity);

    private static IEnumerable<GachaCardDefinition> Looks(GameDefinitions definitions) =>
        from looks in new[] { definitions.ProfileBadges, definitions.ProfileTitles, definitions.ProfileFrames, definitions.ProfileColours, definitions.ProfilePatterns }
        from look in looks ?? []
        select Card((GachaCard)(int)look.ProfileItem, look.GachaCardType, (int)look.ProfileItem, look.Rarity);

    private static GachaCardDefinition Card(GachaCard card, GachaCardType kind, int target, Rarities rarity) =>
        new() { GachaCard = card, GachaCardType = kind, Target = target, Rarity = rarity };
}
