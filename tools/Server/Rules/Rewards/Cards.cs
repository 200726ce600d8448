using ClientDataApi;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>What the definitions say of the cards of power-ups and profile items.</summary>
internal static class Cards
{
    /// <summary>What it takes to raise a power-up from each of its levels.</summary>
    public static RarityGachaInventoryType LevelsOf(Call call, Glimlet type)
    {
        GlimletDefinition glimlet = Call.Require(Array.Find(call.Game.Definitions.Glimlets!, one => one!.Glimlet == type), ErrorCodes.CardsUsingUnknownGachaCardType);
        RarityDefinition rarity = Call.Require(Array.Find(call.Game.Definitions.Rarities!, one => one!.Rarity == glimlet.Rarity), ErrorCodes.CardsUsingUnknownGachaCardType);
        return rarity.LevelData!.First(one => one!.GachaInventoryType == GachaInventoryType.Glimlet)!;
    }

    /// <summary>How many more cards of a power-up the player can use until its last level.</summary>
    public static int StillNeeded(Call call, Glimlet type)
    {
        PlayerStash stash = call.State.Cards(type);
        RarityGachaInventoryType levels = LevelsOf(call, type);
        return Math.Max(0, levels.Levels!.Take(levels.MaxLevel).Skip(stash.Level).Sum(level => level!.RequiredCardsToUpgrade) - stash.Amount);
    }

    public static ProfileItemDefinition? FindProfileItem(Call call, ProfileItem item)
    {
        GameDefinitions all = call.Game.Definitions;
        return new[] { all.ProfileBadges, all.ProfileColours, all.ProfileFrames, all.ProfilePatterns, all.ProfileTitles }.SelectMany(kind => kind ?? []).FirstOrDefault(one => one!.ProfileItem == item);
    }
}
