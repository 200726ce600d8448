using ClientDataApi;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Better power-ups, and drivers of higher rank.</summary>
internal static class GrowthRules
{
    public static void UpgradeCard(Call call, UpgradeCardRequest request)
    {
        // drivers and kart parts have no levels
        Call.Require(request.GachaCardType == GachaCardType.Glimlet, ErrorCodes.CardsCannotUpgradeMaxLevelReached);
        var type = (Glimlet)request.Target;
        Call.Require(call.State.Owns(type), ErrorCodes.LoadoutItemLocked);
        PlayerStash stash = call.State.Cards(type);
        RarityGachaInventoryType levels = Cards.LevelsOf(call, type);
        Call.Require(stash.Level < levels.MaxLevel, ErrorCodes.CardsCannotUpgradeMaxLevelReached);
        RarityCardLevels step = levels.Levels![stash.Level]!;
        Call.Require(stash.Amount >= step.RequiredCardsToUpgrade, ErrorCodes.CardsCannotUpgradeNotEnoughCards);
        call.Pay(step.UpgradeStoreBundleId);
        (stash.Level, stash.Amount) = (stash.Level + 1, stash.Amount - step.RequiredCardsToUpgrade);
        call.State.Counter(Counters.GlimletsUpgraded).Value++;
        call.Give(Resources.XP, step.XpAward);
    }

    public static void RankUp(Call call, RankUpCharacterRequest request)
    {
        Call.Require(call.State.Owns(request.Character), ErrorCodes.LoadoutItemLocked);
        CharacterRank rank = call.State.Character(request.Character).Rank ??= new CharacterRank();
        CharacterRankDefinition next = Call.Require(NextRank(call, request.Character), ErrorCodes.RankNotEnoughXP);
        Call.Require(rank.Xp >= next.RankXPRequired, ErrorCodes.RankNotEnoughXP);
        call.Pay(next.RankBundle);
        (rank.Level, rank.Xp) = (rank.Level + 1, rank.Xp - next.RankXPRequired);
        call.State.Counter(Counters.MaxCharacterRank).Value = call.State.Characters!.Max(one => one!.Rank?.Level ?? 0);
        call.Give(next.RankBundle);
    }

    /// <summary>The rank above a driver's own; null at the top.</summary>
    public static CharacterRankDefinition? NextRank(Call call, Characters driver) => Array.Find(
        Array.Find(call.Game.Definitions.CharacterCards!, one => one!.Character == driver)?.CharacterRanks ?? [], one => one!.Rank == (call.State.Character(driver).Rank?.Level ?? 0) + 1);
}
