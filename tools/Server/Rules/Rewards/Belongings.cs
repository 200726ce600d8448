using ClientDataApi;
using Protocol;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>The drivers and kart parts of a player: what belongs to everybody, what leagues bring, and what is won; and the banner's first looks.</summary>
internal static class Belongings
{
    private static readonly GachaCardType[] s_driverCards = [GachaCardType.CharacterSpeed, GachaCardType.CharacterPower, GachaCardType.CharacterTechnique];

    /// <summary>
    /// Settles what a player holds who has no kart parts on record: a new one, or one from before there was anything to win. Whom they race with and what
    /// their karts wear stays theirs.
    /// </summary>
    public static void CatchUp(Call call)
    {
        if (call.State.CarParts is not { Length: > 0 })
        {
            TakeBackDrivers(call);
            GiveFirstParts(call);
        }
        GiveDriversOfLeague(call);
        GiveDriversOfRanks(call);
        CountDrivers(call);
        GiveFirstLooks(call);
    }

    /// <summary>Gives the drivers of all leagues that the player has reached.</summary>
    public static void GiveDriversOfLeague(Call call)
    {
        int reached = TrophyRules.IndexOf(call, call.State.Tier);
        foreach (GachaCardDefinition card in Winnable(call))
        {
            string? flag = card.IncludeStrings?.FirstOrDefault()?.Flags?.FirstOrDefault();
            if (Array.Find(call.Game.Definitions.GachaCardFlagMappings ?? [], one => one!.Flag == flag) is { Value: not 0 } league && TrophyRules.IndexOf(call, league.Value) <= reached)
            {
                GiveDriver(call, (Characters)card.Target);
            }
        }
    }

    /// <summary>Gives the drivers who come with ranks that were taken before these brought anybody.</summary>
    private static void GiveDriversOfRanks(Call call)
    {
        IEnumerable<Characters> won = from driver in call.State.Characters
                                      from rank in Array.Find(call.Game.Definitions.CharacterCards!, one => one!.Character == driver.Type)?.CharacterRanks ?? []
                                      where rank!.Rank <= (driver.Rank?.Level ?? 0)
                                      from content in Purse.FindEntry(call, rank.RankBundle).Contents ?? []
                                      where content!.Category == StoreBundleCategory.Character
                                      select (Characters)content.Item;
        Array.ForEach(won.ToArray(), driver => GiveDriver(call, driver));
    }

    /// <summary>Gives a driver with its kart. False for one whom the player has already.</summary>
    public static bool GiveDriver(Call call, Characters driver)
    {
        if (call.State.Owns(driver))
        {
            return false;
        }
        foreach (GachaCardType kind in s_driverCards)
        {
            call.State.Cards(driver, kind).Level = 1;
        }
        PlayerCharacter record = call.State.Character(driver);
        if (record.CarParts is not { Length: > 0 })                         // from before there was such a driver
        {
            record.CarParts = [.. from part in call.Game.Definitions.CharacterInitialCarParts
                                  where part.Character == call.Game.BaseOf(driver)
                                  select new StateServerApi.CarPartTypePair { Type = part.CarPartType, Value = part.CarPart }];
        }
        CountDrivers(call);
        call.Notify(ClientNotificationCategory.NewDrivers, (int)driver);
        return true;
    }

    /// <summary>Gives a kart part. False for one that the player has already.</summary>
    public static bool GivePart(Call call, CarPart part)
    {
        if (call.State.Owns(part))
        {
            return false;
        }
        call.State.Cards(part).Level = 1;
        call.State.Counter(Counters.CarPartsUnlocked).Value++;
        call.Notify(ClientNotificationCategory.NewCarParts, (int)part);
        return true;
    }

    /// <summary>Draws a kart part that the player lacks: for the karts of the team first, then for those of other drivers, and last what only looks good. 0 when there is none left.</summary>
    public static CarPart DrawPart(Call call, Rarities rarity)
    {
        CarPartDefinition[] missing = [.. call.Game.Definitions.CarParts!.OfType<CarPartDefinition>().Where(part =>
            part.Enabled && part.Rarity == rarity && call.State.Owns(part.Character) && !call.State.Owns(part.CarPart))];
        HashSet<Characters> karts = [.. call.State.CharacterLoadouts!.First(set => set!.Type == call.State.ActiveCharacterLoadout)!.CharacterSlots!.Select(slot => call.Game.Definitions.KartOwnerOf(slot!.Character))];
        IGrouping<int, CarPartDefinition>? best = missing.GroupBy(part => (part.CarPartCategory == CarPartCategory.NeutralGold ? 2 : 0) + (karts.Contains(part.Character) ? 0 : 1)).MinBy(group => group.Key);
        return best is null ? 0 : call.Chance.Pick([.. best]).CarPart;
    }

    /// <summary>Whether a driver who comes with a bundle is the player's already.</summary>
    public static bool HasDriverOf(Call call, StoreBundles bundle) =>
        Array.Exists(Purse.FindEntry(call, bundle).Contents ?? [], one => one!.Category == StoreBundleCategory.Character && call.State.Owns((Characters)one.Item));

    /// <summary>Only the cards of drivers who belong to everybody are common.</summary>
    private static IEnumerable<GachaCardDefinition> Winnable(Call call) =>
        call.Game.Definitions.GachaCards!.OfType<GachaCardDefinition>().Where(card => card is { GachaCardType: GachaCardType.CharacterSpeed, Rarity: not Rarities.Common });

    /// <summary>Those who are the variant of another are counted by themselves, too.</summary>
    private static void CountDrivers(Call call)
    {
        Characters[] owned = [.. call.State.Characters!.Select(driver => driver!.Type).Where(call.State.Owns)];
        (call.State.Counter(Counters.CharsUnlocked).Value, call.State.Counter(Counters.CharVariantsUnlocked).Value) = (owned.Length, owned.Count(driver => call.Game.BaseOf(driver) != driver));
    }

    private static void TakeBackDrivers(Call call)
    {
        HashSet<Characters> team = [.. call.State.CharacterLoadouts!.First(set => set!.Type == call.State.ActiveCharacterLoadout)!.CharacterSlots!.Select(slot => slot!.Character)];
        foreach (Characters driver in Winnable(call).Select(card => (Characters)card.Target).Where(driver => !team.Contains(driver) && call.State.Character(driver).Uses == 0))
        {
            Array.ForEach(s_driverCards, kind => call.State.Cards(driver, kind).Level = 0);
        }
    }

    /// <summary>What everybody has for the banner belongs to those, too, whose account is older.</summary>
    private static void GiveFirstLooks(Call call)
    {
        foreach (ProfileItemState look in call.Game.FirstLooks.Where(look => !call.State.Owns(look.Type)))
        {
            call.State.Cards(look.Type, look.Stashes![0]!.Type).Level = 1;
            call.Notify(ClientNotificationCategory.NewProfileItems, (int)look.Type);
        }
    }

    private static void GiveFirstParts(Call call)
    {
        IEnumerable<CarPart> common = call.Game.Definitions.CarParts!.Where(part => part!.Rarity == Rarities.Common).Select(part => part!.CarPart);
        IEnumerable<CarPart> first = call.Game.Definitions.CharacterInitialCarParts!.Select(part => part!.CarPart);
        IEnumerable<CarPart> worn = call.State.Characters!.SelectMany(driver => driver!.CarParts ?? []).Select(part => part!.Value);
        call.State.CarParts = [.. common.Concat(first).Concat(worn).Where(part => part != 0).Distinct()
            .Select(part => new PlayerCarPart { Type = part, Stashes = [new PlayerStash { Type = GachaCardType.CarPart, Level = 1 }] })];
    }
}
