using ClientDataApi;
using Protocol;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>
/// Whom and what a player takes into a race, and how they look. Only what they own can be chosen; sets that are not in use serve practice alone, which lends
/// everything.
/// </summary>
internal static class LoadoutRules
{
    private const int MostBadges = 3;

    public static void SetDrivers(Call call, SetCharacterLoadouts request)
    {
        foreach (UpdateCharacterLoadout change in (request.UpdatedLoadouts ?? []).OfType<UpdateCharacterLoadout>())
        {
            LoadoutsCharacter set = Call.Require(Array.Find(call.State.CharacterLoadouts!, one => one!.Type == change.CharacterLoadout), ErrorCodes.InvalidParameters);
            foreach (UpdateCharacterSlot place in (change.Updates ?? []).OfType<UpdateCharacterSlot>().Where(place => place.Character != 0))
            {
                Call.Require(call.Game.Definitions.CharacterCards!.Any(driver => driver!.Character == place.Character), ErrorCodes.LoadoutItemLocked);
                Call.Require(Array.Find(set.CharacterSlots!, one => one!.Type == place.CharacterSlot), ErrorCodes.InvalidParameters).Character = place.Character;
            }
            Call.Require(set.CharacterSlots!.DistinctBy(slot => call.Game.BaseOf(slot!.Character)).Count() == set.CharacterSlots!.Length, ErrorCodes.InvalidParameters);
        }
        if (request.ActiveCharacterLoadout != 0)
        {
            Call.Require(call.State.CharacterLoadouts!.Any(set => set!.Type == request.ActiveCharacterLoadout), ErrorCodes.InvalidParameters);
            call.State.ActiveCharacterLoadout = request.ActiveCharacterLoadout;
        }
        Call.Require(call.State.CharacterLoadouts!.First(set => set!.Type == call.State.ActiveCharacterLoadout)!.CharacterSlots!.All(slot => call.State.Owns(slot!.Character)), ErrorCodes.LoadoutItemLocked);
    }

    public static void SetPowerUps(Call call, SetGlimletLoadouts request)
    {
        foreach (UpdateGlimletLoadout change in (request.UpdatedLoadouts ?? []).OfType<UpdateGlimletLoadout>())
        {
            LoadoutsGlimlet set = Call.Require(Array.Find(call.State.GlimletLoadouts!, one => one!.Type == change.GlimletLoadout), ErrorCodes.InvalidParameters);
            Glimlet[] before = [.. set.GlimletSlots!.Select(slot => slot!.Glimlet)];
            foreach (UpdateGlimletSlot place in (change.Updates ?? []).OfType<UpdateGlimletSlot>().Where(place => place.Glimlet != 0))
            {
                Call.Require(call.Game.Definitions.Glimlets!.Any(powerUp => powerUp!.Glimlet == place.Glimlet), ErrorCodes.LoadoutItemLocked);
                Call.Require(Array.Find(set.GlimletSlots!, one => one!.Type == place.GlimletSlot), ErrorCodes.InvalidParameters).Glimlet = place.Glimlet;
            }
            Call.Require(set.GlimletSlots!.DistinctBy(slot => slot!.Glimlet).Count() == set.GlimletSlots!.Length, ErrorCodes.InvalidParameters);
            if (!Fit(call, set.GlimletSlots!, before))
            {
                Arrange(call, set.GlimletSlots!, before);
                Call.Require(Fit(call, set.GlimletSlots!, before), ErrorCodes.LoadoutItemTooRare);
            }
        }
        if (request.ActiveGlimletLoadout != 0)
        {
            Call.Require(call.State.GlimletLoadouts!.Any(set => set!.Type == request.ActiveGlimletLoadout), ErrorCodes.InvalidParameters);
            call.State.ActiveGlimletLoadout = request.ActiveGlimletLoadout;
        }
        Call.Require(call.State.GlimletLoadouts!.First(set => set!.Type == call.State.ActiveGlimletLoadout)!.GlimletSlots!.All(slot => call.State.Owns(slot!.Glimlet)), ErrorCodes.LoadoutItemLocked);
    }

    public static void SelectParts(Call call, SelectCharacterCarPartsRequest request)
    {
        Call.Require(call.State.Owns(request.Character), ErrorCodes.LoadoutItemLocked);
        PlayerCharacter driver = call.State.Character(request.Character);
        foreach (CarPartTypePair chosen in (request.CarParts ?? []).OfType<CarPartTypePair>().Where(pair => pair.Value != 0))
        {
            CarPartDefinition part = Call.Require(Array.Find(call.Game.Definitions.CarParts!, one => one!.CarPart == chosen.Value), ErrorCodes.InvalidParameters);
            Call.Require(part.Character == call.Game.Definitions.KartOwnerOf(request.Character), ErrorCodes.CarPartCharacterMismatch);
            Call.Require(part.CarPartType == chosen.Type, ErrorCodes.CarPartTypeMismatch);
            Call.Require(call.State.Owns(part.CarPart), ErrorCodes.LoadoutItemLocked);
            driver.CarParts = [.. (driver.CarParts ?? []).Where(pair => pair!.Type != chosen.Type), chosen];
        }
    }

    public static void SetBanner(Call call, ProfileLoadoutSetProfileLoadout request)
    {
        Call.Require(request is { Badges.Length: <= MostBadges, Frame: not null, Pattern: not null } && !request.Badges.Contains(null), ErrorCodes.ProfileLoadoutInvalid);
        foreach (BadgeLoadout badge in request.Badges!.OfType<BadgeLoadout>().Where(badge => badge.Badge != 0))
        {
            RequireItem(call, badge.Badge, ProfileItemType.ProfileBadge);
            int level = Call.Require(Array.Find(call.Game.Definitions.ProfileBadgeTiers!, one => one!.ProfileBadgeTier == badge.Tier), ErrorCodes.ProfileLoadoutInvalid).Level;
            Call.Require(level <= call.State.Cards(badge.Badge, GachaCardType.ProfileBadge).Level, ErrorCodes.ProfileItemNotUnlocked);
        }
        if (request.Title != 0)
        {
            RequireItem(call, request.Title, ProfileItemType.ProfileTitle);
        }
        RequireItem(call, request.Frame!.Frame, ProfileItemType.ProfileFrame);
        RequireItem(call, request.Frame.Colour, ProfileItemType.ProfileColour);
        RequireItem(call, request.Pattern!.Pattern, ProfileItemType.ProfilePattern);
        RequireItem(call, request.Pattern.Colour, ProfileItemType.ProfileColour);
        call.State.ProfileLoadout = new StateServerApi.ProfileLoadout { Badges = request.Badges, Title = request.Title, Frame = request.Frame, Pattern = request.Pattern };
    }

    private static void RequireItem(Call call, ProfileItem item, ProfileItemType kind)
    {
        Call.Require(Cards.FindProfileItem(call, item)?.ProfileItemType == kind, ErrorCodes.ProfileItemTypeInvalid);
        Call.Require(call.State.Owns(item), ErrorCodes.ProfileItemNotUnlocked);
    }

    /// <summary>Older games move all power-ups of a set on when one is chosen in a room. Those that stay keep their places, and new ones take what is left, the rarest first.</summary>
    private static void Arrange(Call call, SlotsGlimlet?[] slots, Glimlet[] before)
    {
        Glimlet[] wanted = [.. slots.Select(slot => slot!.Glimlet)];
        var added = new Queue<Glimlet>(wanted.Except(before).OrderByDescending(powerUp => RarityOf(call, powerUp)));
        foreach ((int i, SlotsGlimlet? slot) in slots.Index())
        {
            slot!.Glimlet = wanted.Contains(before[i]) ? before[i] : added.Dequeue();
        }
    }

    /// <summary>Whether no power-up is too rare for its place at the player's level. What lay there before may stay.</summary>
    private static bool Fit(Call call, SlotsGlimlet?[] slots, Glimlet[] before) =>
        slots.Zip(before).All(place => place.First!.Glimlet == place.Second || RarityOf(call, place.First.Glimlet) <= MostOf(call, place.First.Type));

    private static int RarityOf(Call call, Glimlet powerUp) => Order(call, Array.Find(call.Game.Definitions.Glimlets!, one => one!.Glimlet == powerUp)!.Rarity);

    private static int MostOf(Call call, GlimletSlot place)
    {
        int level = call.State.Resource(Resources.Level).Amount;
        return Order(call, Call.Require(Array.Find(call.Game.Definitions.GlimletSlotRarity!, one => one!.GlimletSlot == place), ErrorCodes.LoadoutNoSlotRarityData)
            .RarityData!.Where(one => one!.PlayerLevel <= level).MaxBy(one => one!.PlayerLevel)?.Rarity ?? 0);
    }

    private static int Order(Call call, Rarities rarity) => Array.Find(call.Game.Definitions.Rarities!, one => one!.Rarity == rarity)?.Order ?? -1;
}
