using ClientDataApi;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Hands things to a player, and notes them for the page that shows what one got.</summary>
internal static class Giving
{
    /// <summary>Coins for a card that has no use any more.</summary>
    private const int CoinsForACard = 10;

    /// <summary>Coins for a kart part or a driver that one has already.</summary>
    private const int CoinsForAPart = 100, CoinsForADriver = 1000;

    /// <summary>Gives all that a bundle holds, so many times.</summary>
    public static void Give(this Call call, StoreBundles bundle, int times = 1) => call.Unpack((int)bundle, () =>
    {
        foreach (StoreBundleContent content in (Purse.FindEntry(call, bundle).Contents ?? []).OfType<StoreBundleContent>())
        {
            call.Give(content, content.Quantity * times);
        }
    });

    public static void Give(this Call call, Resources type, int amount)
    {
        if (type == Resources.XP)
        {
            Levels.Gain(call, amount);
        }
        else
        {
            call.State.Resource(type).Amount += amount;
        }
        if (type == Resources.SoftCurrencyA)
        {
            call.State.Counter(Counters.TotalSoftCurrencyAEarned).Value += amount;
        }
        if (Enum.TryParse($"{type}", out GachaCardType kind))
        {
            Note(call, kind, (int)type, amount);
        }
    }

    /// <summary>Gives cards of a power-up. The first one unlocks it; those that it can never use become coins.</summary>
    public static void GiveCards(this Call call, Glimlet type, int amount)
    {
        PlayerStash stash = call.State.Cards(type);
        int useful = Math.Min(amount, Cards.StillNeeded(call, type));
        if (useful > 0)
        {
            Note(call, GachaCardType.Glimlet, (int)type, useful);
            stash.Amount += useful;
            if (stash.Level == 0)
            {
                (stash.Level, stash.Amount) = (1, stash.Amount - 1);
                call.State.Counter(Counters.GlimletsUnlocked).Value = call.State.Glimlets!.Count(one => call.State.Owns(one!.Type));
                call.Notify(ClientNotificationCategory.NewGlimlets, (int)type);
            }
        }
        if (amount > useful)
        {
            call.Give(Resources.SoftCurrencyA, (amount - useful) * CoinsForACard);
        }
    }

    /// <summary>Gives a driver whom the player has not won yet.</summary>
    public static void GiveDriver(this Call call, Characters driver)
    {
        if (Belongings.GiveDriver(call, driver))
        {
            Note(call, GachaCardType.CharacterSpeed, (int)driver, 1);
        }
        else
        {
            call.Give(Resources.SoftCurrencyA, CoinsForADriver);
        }
    }

    /// <summary>Gives kart parts of a rarity, drawn by lot from those that the player lacks.</summary>
    public static void GiveParts(this Call call, Rarities rarity, int amount)
    {
        for (; amount > 0; amount--)
        {
            call.GivePart(Belongings.DrawPart(call, rarity));
        }
    }

    /// <summary>Gives a certain kart part, or coins for one that the player has.</summary>
    public static void GivePart(this Call call, CarPart part)
    {
        if (part != 0 && Belongings.GivePart(call, part))
        {
            Note(call, GachaCardType.CarPart, (int)part, 1);
        }
        else
        {
            call.Give(Resources.SoftCurrencyA, CoinsForAPart);
        }
    }

    /// <summary>Leaves a notice that the player sees as a badge until they have looked.</summary>
    public static void Notify(this Call call, ClientNotificationCategory category, int payload) =>
        call.State.ClientNotifications = [.. call.State.ClientNotifications ?? [], new PlayerClientNotification { ClientNotificationCategory = category, Payload = payload }];

    private static void Give(this Call call, StoreBundleContent content, int quantity)
    {
        switch (content.Category)
        {
            case StoreBundleCategory.Resource or StoreBundleCategory.PaidResource:
                call.Give((Resources)content.Item, quantity);
                break;
            case StoreBundleCategory.Glimlet:
                call.GiveCards((Glimlet)content.Item, quantity);
                break;
            case StoreBundleCategory.Chest:
                Chests.Open(call, (ChestType)content.Item, quantity);
                break;
            case StoreBundleCategory.ChestCategory:
                Chests.Open(call, Chests.TypeOf(call, (ChestCategory)content.Item), quantity);
                break;
            case StoreBundleCategory.ProfileItem or StoreBundleCategory.ProfileBadge or StoreBundleCategory.ProfileTitle:
                GiveProfileItem(call, (ProfileItem)content.Item, quantity);
                break;
            case StoreBundleCategory.Character:
                call.GiveDriver((Characters)content.Item);
                break;
            case StoreBundleCategory.CarPart:
                call.GivePart((CarPart)content.Item);
                break;
            case StoreBundleCategory.RandomCarPart:
                call.GiveParts(Rarities.Rare, quantity);
                break;
            case StoreBundleCategory.RandomCarPartGold:
                call.GiveParts(Rarities.Mythical, quantity);
                break;
            default:
                // drivers have no levels that cards could raise
                call.Give(Resources.SoftCurrencyA, quantity * CoinsForACard);
                break;
        }
    }

    /// <summary>A badge rises by a level each time; everything else one has or has not.</summary>
    private static void GiveProfileItem(Call call, ProfileItem item, int quantity)
    {
        ProfileItemDefinition definition = Call.Require(Cards.FindProfileItem(call, item), ErrorCodes.ProfileItemTypeInvalid);
        PlayerStash stash = call.State.Cards(item, definition.GachaCardType);
        bool isBadge = definition.ProfileItemType == ProfileItemType.ProfileBadge;
        if (stash.Level > 0 && !isBadge)
        {
            call.Give(Resources.SoftCurrencyA, quantity * CoinsForACard);
            return;
        }
        stash.Level += isBadge ? quantity : 1;
        Note(call, definition.GachaCardType, (int)item, quantity);
        call.Notify(ClientNotificationCategory.NewProfileItems, (int)item);
        if (!isBadge)
        {
            call.State.Counter(Counters.ProfileItemsUnlocked).Value++;
        }
    }

    private static void Note(Call call, GachaCardType kind, int target, int amount)
    {
        LastChest list = call.State.LastChest ??= new LastChest { Cards = [] };
        ChestCardTypes? group = Array.Find(list.Cards!, one => one!.Type == kind);
        if (group is null)
        {
            list.Cards = [.. list.Cards!, group = new ChestCardTypes { Type = kind, Value = [] }];
        }
        if (Array.Find(group.Value!, one => one!.Type == target && one.Source == call.Source) is { } known)
        {
            known.Value += amount;
        }
        else
        {
            group.Value = [.. group.Value!, new ChestCards { Type = target, Value = amount, Source = call.Source }];
        }
    }
}
