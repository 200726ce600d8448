using ClientDataApi;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>What boxes hold, and where they stand.</summary>
internal static class Chests
{
    public static readonly ChestOrigin[] VictorySlots = [ChestOrigin.VictorySlot0, ChestOrigin.VictorySlot1, ChestOrigin.VictorySlot2, ChestOrigin.VictorySlot3];

    /// <summary>The box of a category in the player's league.</summary>
    public static ChestType TypeOf(Call call, ChestCategory category) => Call.Require(
        Array.Find(call.Game.Definitions.ChestType!, one => one!.ChestCategory == category && (one.Tier == 0 || one.Tier == call.State.Tier)), ErrorCodes.ChestDataMissing).ChestType;

    public static ChestTypeDefinition Find(Call call, ChestType type) => Call.Require(Array.Find(call.Game.Definitions.ChestType!, one => one!.ChestType == type), ErrorCodes.ChestDataMissing);

    public static ChestCategoryDefinition Find(Call call, ChestCategory category) =>
        Call.Require(Array.Find(call.Game.Definitions.ChestCategory!, one => one!.ChestCategory == category), ErrorCodes.ChestDataMissing);

    /// <summary>Puts a box that can be opened at once where it belongs, or has it wait until the one before is gone.</summary>
    public static void Place(Call call, ChestOrigin place, ChestType type)
    {
        Chest chest = call.State.Chest(place);
        if (chest.Status == ChestStatus.Inactive)
        {
            Fill(call, chest, type, ChestStatus.Unlocked);
        }
        else
        {
            call.Account.WaitingChests.Add(new WaitingChest(place, type));
        }
    }

    public static void Fill(Call call, Chest chest, ChestType type, ChestStatus status)
    {
        (chest.ChestType, chest.ChestCategory, chest.ChestBehaviour, chest.Status) = (type, Find(call, type).ChestCategory, ChestBehaviour.DetermineTypeOnAdd, status);
        chest.UnlockedCount = status == ChestStatus.Unlocked ? 1 : 0;
    }

    /// <summary>Takes the box away and puts the next one that waits for the place there.</summary>
    public static void Clear(Call call, Chest chest)
    {
        (chest.Status, chest.UnlockedCount) = (ChestStatus.Inactive, 0);
        if (call.Account.WaitingChests.Find(one => one.Place == chest.Type) is { } next)
        {
            call.Account.WaitingChests.Remove(next);
            Fill(call, chest, next.Type, ChestStatus.Unlocked);
        }
    }

    /// <summary>Gives what is in a box; luck decides how much of what.</summary>
    public static void Open(Call call, ChestType type, int times = 1) => call.Unpack((int)type, () =>
    {
        for (int i = 0; i < times; i++)
        {
            Empty(call, Find(call, type));
        }
    });

    private static void Empty(Call call, ChestTypeDefinition chest)
    {
        var drawn = new HashSet<Glimlet>();
        // the small boxes of beginners bring what they have forward; new power-ups come with levels and won boxes
        bool onlyKnown = call.State.Resource(Resources.Level).Amount < call.Game.Online.Beginners.UntilLevel && Find(call, chest.ChestCategory).OpeningTimeSeconds == 0;
        foreach (ChestSubTypeDefinition part in chest.ChestSubTypeData!.OfType<ChestSubTypeDefinition>())
        {
            if (part.GachaDrawType == GachaDrawType.Character)
            {
                GiveDrivers(call, part);
                continue;
            }
            if (part.GachaDrawType == GachaDrawType.CarPart)
            {
                foreach (ChestSubTypeDrawsDefinition draws in part.DrawsData!.OfType<ChestSubTypeDrawsDefinition>())
                {
                    GiveParts(call, draws);
                }
                continue;
            }
            if (part.GachaDrawType != GachaDrawType.Glimlet)
            {
                call.Give(Enum.Parse<Resources>($"{part.GachaDrawType}"), call.Chance.Between(part.TotalCardsMinimum, part.TotalCardsMaximum));
                continue;
            }
            foreach (ChestSubTypeDrawsDefinition draws in part.DrawsData!.OfType<ChestSubTypeDrawsDefinition>())
            {
                for (int left = call.Chance.Between(draws.DrawsMinimum, draws.DrawsMaximum); left > 0; left--)
                {
                    call.GiveCards(Draw(call, draws, drawn, onlyKnown), call.Chance.Between(draws.CardsMinimum, draws.CardsMaximum));
                }
            }
        }
    }

    /// <summary>A driver in a box is named by all three kinds of its cards.</summary>
    private static void GiveDrivers(Call call, ChestSubTypeDefinition part)
    {
        IEnumerable<GachaCard> named = part.DrawsData!.SelectMany(draws => draws!.SpecificCards ?? []);
        foreach (Characters driver in named.Select(name => (Characters)TargetOf(call, name)).Distinct())
        {
            call.GiveDriver(driver);
        }
    }

    /// <summary>A box can name its kart parts; else they are drawn.</summary>
    private static void GiveParts(Call call, ChestSubTypeDrawsDefinition draws)
    {
        if (draws.SpecificCards is { Length: > 0 } named)
        {
            Array.ForEach(named, name => call.GivePart((CarPart)TargetOf(call, name)));
        }
        else
        {
            call.GiveParts(draws.Rarity, call.Chance.Between(draws.DrawsMinimum, draws.DrawsMaximum));
        }
    }

    private static int TargetOf(Call call, GachaCard name) => call.Game.Definitions.GachaCards!.First(card => card!.GachaCard == name)!.Target;

    /// <summary>Picks a power-up that the box allows: one of those that the player can still use and that did not come up already, if there is any.</summary>
    private static Glimlet Draw(Call call, ChestSubTypeDrawsDefinition draws, HashSet<Glimlet> drawn, bool onlyKnown)
    {
        Glimlet[] allowed = [.. call.Game.Definitions.GachaCards!
            .Where(card => card!.GachaCardType == GachaCardType.Glimlet && (draws.SpecificCards is { Length: > 0 } listed ? listed.Contains(card.GachaCard) : card.Rarity == draws.Rarity))
            .Select(card => (Glimlet)card!.Target)];
        if (onlyKnown && draws.SpecificCards is not { Length: > 0 } && allowed.Any(call.State.Owns))
        {
            allowed = [.. allowed.Where(call.State.Owns)];
        }
        Glimlet[] useful = [.. allowed.Where(type => Cards.StillNeeded(call, type) > 0)], fresh = [.. useful.Where(type => !drawn.Contains(type))];
        Glimlet chosen = call.Chance.Pick(fresh.Length > 0 ? fresh : useful.Length > 0 ? useful : allowed);
        drawn.Add(chosen);
        return chosen;
    }
}
