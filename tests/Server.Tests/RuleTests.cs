using System.Net;
using Protocol;
using Server.Accounts;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>What a player can win, buy and choose between races, and what no game can talk the server into.</summary>
public sealed class RuleTests : VisitedServer
{
    /// <summary>What the server keeps, for a test to change.</summary>
    private PlayerState State => m_server.Accounts.All.Single().State;

    [Fact]
    public async Task Three_changes_of_the_name_are_free_and_the_next_one_is_paid_beforehand()
    {
        State.Resource(Resources.SoftCurrencyA).Amount = 250;
        await m_anna.Ask("/PrivateRaceCreateLobby", new CreatePrivateLobbyRequest { ApiVersion = 1, PlayerName = "Anna" });
        Assert.Equal(("Anna", 0), (State.PlayerName, State.Counter(Counters.NameEntries).Value));
        foreach (string name in new[] { "<b>Berta", "Bo", "Cleo", "Dora", "Elsa" })
        {
            await AskToRace(name);
        }
        Assert.Equal(("Dora", 3), (State.PlayerName, State.Counter(Counters.NameEntries).Value));
        await m_anna.Do("/StorePurchaseBundle", new PurchaseBundleRequest { Bundle = StoreBundles.PlayerRenameToken, Quantity = 1 }, UpdateTypes.BundlePurchase);
        await m_anna.Do("/PlayerRename", new PlayerRenameRequest { PlayerName = "Elsa" }, UpdateTypes.RenamePlayer);
        await m_anna.Fail("/PlayerRename", new PlayerRenameRequest { PlayerName = "Fritz" }, ErrorCodes.ResourceInsufficientAmount);
        await AskToRace("Fritz");
        Assert.Equal(("Elsa", 50), (State.PlayerName, Amount(Resources.SoftCurrencyA)));

        Task<Result> AskToRace(string name) => m_anna.Ask("/RaceStart", new StartRaceRequest { RaceMode = RaceMode.Team2P, PlayerName = name, Pings = [] });
    }

    [Fact]
    public async Task Boxes_open_one_after_the_other_and_show_what_they_gave()
    {
        int coins = Amount(Resources.SoftCurrencyA);
        PlayerStateUpdate update = await m_anna.Do("/ChestsOpenChest", new OpenChestRequest { ChestOrigin = ChestOrigin.VictorySlot0 }, UpdateTypes.OpenChest);
        Assert.Equal(coins + 100, Amount(Resources.SoftCurrencyA));
        Assert.Equal([UpdateOperations.Inc, UpdateOperations.Set], update.Updates!.Select(one => one!.Operation));
        Assert.Equal(100, update.Updates![0]!.Delta!.Resources!.Single()!.Amount);
        Assert.Equal([(GachaCardType.SoftCurrencyA, 100), (GachaCardType.Glimlet, 8)], update.Updates[1]!.Delta!.LastChest!.Cards!.Select(kind => (kind!.Type, kind.Value!.Sum(card => card!.Value))));
        Assert.Equal((ChestStatus.Inactive, 0), (State.Chest(ChestOrigin.VictorySlot0).Status, State.Chest(ChestOrigin.VictorySlot0).UnlockedCount));

        Lock(ChestOrigin.VictorySlot0, ChestType.ZKRTuneUpCTier01, ChestCategory.Silver);
        Lock(ChestOrigin.VictorySlot1, ChestType.ZKRTuneUpSTier01, ChestCategory.Emerald);
        var first = new UnlockChestRequest { ChestOrigin = ChestOrigin.VictorySlot0 };
        var second = new UnlockChestRequest { ChestOrigin = ChestOrigin.VictorySlot1 };
        await m_anna.Do("/ChestsUnlockChest", first, UpdateTypes.UnlockChest);

        // who does not want to wait for another box's clock pays the whole price
        Lock(ChestOrigin.VictorySlot2, ChestType.ZKRTuneUpBTier01, ChestCategory.Gold);
        int prisms = Amount(Resources.HardCurrencyA);
        PlayerStateUpdate opened = await m_anna.Do("/ChestsFinishUnlockingChestWithBundle", new FinishUnlockingChestWithBundleRequest { ChestOrigin = ChestOrigin.VictorySlot2 }, UpdateTypes.FinishUnlockChest);
        Assert.Equal((prisms - 1, ChestStatus.Unlocking), (Amount(Resources.HardCurrencyA), State.Chest(ChestOrigin.VictorySlot0).Status));
        var twice = new PurchaseBundleRequest { Bundle = StoreBundles.AdvertUnavailableFallback, Quantity = 1 };
        int coinsBefore = Amount(Resources.SoftCurrencyA), inBox = opened.Updates!.Last()!.Delta!.LastChest!.Cards!.First(kind => kind!.Type == GachaCardType.SoftCurrencyA)!.Value!.Sum(card => card!.Value);
        State.Resource(Resources.HardCurrencyA).Amount = 0;
        await m_anna.Fail("/StorePurchaseBundle", twice, ErrorCodes.ResourceInsufficientAmount);
        State.Resource(Resources.HardCurrencyA).Amount = prisms - 1;
        await m_anna.Do("/StorePurchaseBundle", twice, UpdateTypes.BundlePurchase);
        Assert.Equal((prisms - 4, coinsBefore + inBox), (Amount(Resources.HardCurrencyA), Amount(Resources.SoftCurrencyA)));
        await m_anna.Fail("/StorePurchaseBundle", twice, ErrorCodes.StoreBundleDisabled);
        await m_anna.Fail("/ChestsUnlockChest", second, ErrorCodes.ChestCantUnlockAnotherChestUnlocking);
        await m_anna.Fail("/ChestsOpenChest", new OpenChestRequest { ChestOrigin = ChestOrigin.VictorySlot0 }, ErrorCodes.ChestLockedCantOpen);
        m_server.Clock.Advance(TimeSpan.FromMinutes(1));
        Chest told = (await m_anna.Ask("/PlayerGetUpdates", new GetUpdatesRequest())).StateUpdates!.SelectMany(update => update!.Updates!).Single(one => one!.Delta!.Chests is not null)!.Delta!.Chests!.Single()!;
        Assert.Equal((ChestOrigin.VictorySlot0, ChestStatus.Unlocked, 1), (told.Type, told.Status, told.UnlockedCount));

        // three prisms for ten minutes: one for the last three
        await m_anna.Do("/ChestsUnlockChest", second, UpdateTypes.UnlockChest);
        m_server.Clock.Advance(TimeSpan.FromMinutes(7));
        State.Resource(Resources.HardCurrencyA).Amount = 0;
        var finish = new FinishUnlockingChestWithBundleRequest { ChestOrigin = ChestOrigin.VictorySlot1 };
        await m_anna.Fail("/ChestsFinishUnlockingChestWithBundle", finish, ErrorCodes.ResourceInsufficientAmount);
        State.Resource(Resources.HardCurrencyA).Amount = 1;
        await m_anna.Do("/ChestsFinishUnlockingChestWithBundle", finish, UpdateTypes.FinishUnlockChest);
        Assert.InRange(Amount(Resources.HardCurrencyA), 3, 5);
    }

    [Fact]
    public async Task Free_boxes_come_by_themselves_and_wait_together()
    {
        var open = new OpenChestRequest { ChestOrigin = ChestOrigin.Free };
        await m_anna.Fail("/ChestsOpenChest", open, ErrorCodes.ChestLockedCantOpen);
        Lock(ChestOrigin.VictorySlot1, ChestType.ZKRTuneUpCTier01, ChestCategory.Silver);
        await m_anna.Do("/ChestsUnlockChest", new UnlockChestRequest { ChestOrigin = ChestOrigin.VictorySlot1 }, UpdateTypes.UnlockChest);
        m_server.Clock.Advance(TimeSpan.FromHours(30));
        await m_anna.Do("/ChestsOpenChest", open, UpdateTypes.OpenChest);
        Assert.Equal((ChestStatus.Unlocking, 1), (State.Chest(ChestOrigin.Free).Status, State.Chest(ChestOrigin.Free).UnlockedCount));
        await m_anna.Do("/ChestsOpenChest", open, UpdateTypes.OpenChest);
        await m_anna.Fail("/ChestsOpenChest", open, ErrorCodes.ChestLockedCantOpen);
        m_server.Clock.Advance(TimeSpan.FromHours(4));
        await m_anna.Do("/ChestsOpenChest", open, UpdateTypes.OpenChest);
    }

    [Fact]
    public void No_league_has_a_worse_box_than_the_one_before()
    {
        ClientDataApi.GameDefinitions game = m_server.Game.Definitions;
        foreach (ChestCategory kind in m_server.Game.Online.VictoryBoxes.Distinct())
        {
            Dictionary<string, int> before = [];
            foreach (Tiers league in game.Tiers!.OrderBy(league => league!.TierIndex).Select(league => league!.Tier))
            {
                Dictionary<string, int> amounts = AmountsIn(game.ChestType!.Single(box => box!.ChestCategory == kind && box.Tier == league)!);
                Assert.All(before, amount => Assert.True(amounts.GetValueOrDefault(amount.Key) >= amount.Value, $"{kind} in {league}: {amount.Key}"));
                before = amounts;
            }
        }

        static Dictionary<string, int> AmountsIn(ClientDataApi.ChestTypeDefinition box)
        {
            var amounts = new Dictionary<string, int>();
            foreach (ClientDataApi.ChestSubTypeDefinition? part in box.ChestSubTypeData!)
            {
                (amounts[$"least {part!.GachaDrawType}"], amounts[$"most {part.GachaDrawType}"]) = (part.TotalCardsMinimum, part.TotalCardsMaximum);
                foreach (ClientDataApi.ChestSubTypeDrawsDefinition? draws in part.DrawsData ?? [])
                {
                    amounts[$"least {draws!.Rarity} {part.GachaDrawType}"] = draws.DrawsMinimum * draws.CardsMinimum;
                    amounts[$"most {draws.Rarity} {part.GachaDrawType}"] = draws.DrawsMaximum * draws.CardsMaximum;
                }
            }
            return amounts;
        }
    }

    [Fact]
    public async Task A_quest_pays_once_and_the_next_one_comes_in_its_time()
    {
        Assert.Equal(4, State.Quests!.Select(one => m_server.Game.Online.Quests[one!.Quest].Kind).Distinct().Count());
        var collect = new CollectQuestRequest { QuestSlot = QuestSlot.Slot2 };
        var renew = new NewQuestRequest { QuestSlot = QuestSlot.Slot2 };
        await m_anna.Fail("/QuestCollect", collect, ErrorCodes.QuestCollectionWrongStatus);
        (State.Quest(QuestSlot.Slot2).Status, State.Quest(QuestSlot.Slot2).Progress) = (QuestStatus.Complete, 5);
        PlayerStateUpdate update = await m_anna.Do("/QuestCollect", collect, UpdateTypes.QuestCollection);
        Assert.NotEmpty(update.Updates!.Last()!.Delta!.LastChest!.Cards!);
        await m_anna.Fail("/QuestCollect", collect, ErrorCodes.QuestCollectionWrongStatus);
        await m_anna.Fail("/QuestNew", renew, ErrorCodes.QuestCollectionWrongStatus);
        m_server.Clock.Advance(TimeSpan.FromHours(1));
        Quests old = State.Quest(QuestSlot.Slot2).Quest;
        QuestState told = (await m_anna.Do("/QuestNew", renew, UpdateTypes.QuestAssignment)).Updates!.Single()!.Delta!.Quests!.Single()!;
        Assert.NotEqual(old, told.Quest);
        Assert.Equal((QuestStatus.InProgress, 0, true), (told.Status, told.Progress, told.ProgressIsSet));

        var dismiss = new DismissQuestRequest { QuestSlot = QuestSlot.Slot2 };
        Assert.NotEqual(told.Quest, (await m_anna.Do("/QuestDismiss", dismiss, UpdateTypes.QuestDismiss)).Updates!.Single()!.Delta!.Quests!.Single()!.Quest);
        await m_anna.Fail("/QuestDismiss", dismiss, ErrorCodes.QuestDismissalError);
    }

    [Fact]
    public async Task A_quest_pays_whoever_has_done_more_than_a_new_version_asks_for()
    {
        QuestState place = State.Quest(QuestSlot.Slot1);
        (place.Quest, place.Progress) = (Quests.Slipstreaming, 100);
        Array.Find(m_server.Game.Definitions.QuestDefinitions!, one => one!.Quest == Quests.Slipstreaming)!.Requirement = 45;
        await m_anna.Do("/QuestCollect", new CollectQuestRequest { QuestSlot = QuestSlot.Slot1 }, UpdateTypes.QuestCollection);
    }

    [Theory]
    [InlineData(Quests.AvoidDamageInRace, 1, 1)]
    [InlineData(Quests.AvoidDamageInRace, 2, 0)]
    [InlineData(Quests.EasyChargeBoostsInRace, 4, 0)]
    [InlineData(Quests.EasyChargeBoostsInRace, 5, 1)]
    public void A_quest_with_a_limit_takes_a_race_on_one_side_of_it(Quests quest, int count, int expected)
    {
        QuestState place = State.Quest(QuestSlot.Slot1);
        (place.Quest, place.Progress) = (quest, 0);
        QuestRules.Count(new Call(m_server, m_server.Accounts.Find(m_anna.AccountId)!), _ => count, []);
        Assert.Equal(expected, place.Progress);
    }

    [Theory]
    [InlineData(Characters.Borlan, Characters.Borlan, 1)]
    [InlineData(Characters.Borlan, Characters.DJBorlan, 1)]
    [InlineData(Characters.DJBorlan, Characters.Borlan, 0)]
    [InlineData(Characters.Borlan, Characters.Lirra, 0)]
    public void A_quest_for_a_driver_counts_it_in_other_clothes_too_but_one_for_those_clothes_wants_them(Characters wanted, Characters driver, int expected)
    {
        QuestState place = State.Quest(QuestSlot.Slot1);
        (place.Quest, place.Progress, place.Parameters) = (Quests.VeryEasyRacesWithDriver, 0, [(int)wanted]);
        QuestRules.Count(new Call(m_server, m_server.Accounts.Find(m_anna.AccountId)!), _ => 1, [Characters.Zephro, driver]);
        Assert.Equal(expected, place.Progress);
    }

    [Fact]
    public async Task Gifts_go_on_where_they_were_after_a_missed_day_and_begin_again_after_the_seventh()
    {
        // tomorrow morning: the minutes that pass below do not reach another day
        DateTimeOffset now = DateTimeOffset.FromUnixTimeMilliseconds(m_server.Clock.Now);
        m_server.Clock.Advance(now.Date.AddDays(1).AddHours(10) - now.UtcDateTime);
        var claim = new ClaimGiftRequest { FreeGiftType = FreeGiftType.DailyFreeGift };
        var coins = new List<int>();
        for (int day = 0; day < 8; day++)
        {
            int before = Amount(Resources.SoftCurrencyA);
            await m_anna.Do("/ClaimGift", claim, UpdateTypes.FreeGiftClaimed);
            await m_anna.Fail("/ClaimGift", claim, ErrorCodes.FreeGiftsCooldownActive);
            m_server.Clock.Advance(TimeSpan.FromMinutes(15));
            await m_anna.Do("/ClaimGift", claim, UpdateTypes.FreeGiftClaimed);
            coins.Add(Amount(Resources.SoftCurrencyA) - before);
            m_server.Clock.Advance(TimeSpan.FromMinutes(15));
            await m_anna.Fail("/ClaimGift", claim, ErrorCodes.FreeGiftsMaxCycleClaimReached);
            m_server.Clock.Advance(TimeSpan.FromDays(day == 3 ? 2 : 1));
        }
        // beside a box there are fewer coins
        Assert.Equal([100, 50, 100, 50, 50, 50, 100, 100], coins);
    }

    [Fact]
    public async Task A_gift_taken_just_before_midnight_does_not_delay_the_next_days()
    {
        DateTimeOffset now = DateTimeOffset.FromUnixTimeMilliseconds(m_server.Clock.Now);
        m_server.Clock.Advance(now.Date.AddDays(2).AddSeconds(-30) - now.UtcDateTime);
        var claim = new ClaimGiftRequest { FreeGiftType = FreeGiftType.DailyFreeGift };
        await m_anna.Do("/ClaimGift", claim, UpdateTypes.FreeGiftClaimed);
        m_server.Clock.Advance(TimeSpan.FromSeconds(30));
        await m_anna.Do("/ClaimGift", claim, UpdateTypes.FreeGiftClaimed);
    }

    [Fact]
    public async Task Cards_and_coins_make_a_power_up_better_and_experience_a_driver()
    {
        var upgrade = new UpgradeCardRequest { Target = (int)Glimlet.ProjectileRocket, GachaCardType = GachaCardType.Glimlet };
        await m_anna.Fail("/CardsUpgradeCard", upgrade, ErrorCodes.CardsCannotUpgradeNotEnoughCards);
        State.Cards(Glimlet.ProjectileRocket).Amount = 5;
        int coins = Amount(Resources.SoftCurrencyA);
        await m_anna.Do("/CardsUpgradeCard", upgrade, UpdateTypes.UpgradeCard);
        Assert.Equal((2, 1, coins, 5), (State.Cards(Glimlet.ProjectileRocket).Level, State.Cards(Glimlet.ProjectileRocket).Amount, Amount(Resources.SoftCurrencyA), Amount(Resources.XP)));

        var rankUp = new RankUpCharacterRequest { Character = Characters.Zephro };
        await m_anna.Fail("/CharacterRankUp", rankUp, ErrorCodes.RankNotEnoughXP);
        State.Character(Characters.Zephro).Rank!.Xp = 45;
        await m_anna.Do("/CharacterRankUp", rankUp, UpdateTypes.CharacterRankUp);
        Assert.Equal((1, 5, coins + 30), (State.Character(Characters.Zephro).Rank!.Level, State.Character(Characters.Zephro).Rank!.Xp, Amount(Resources.SoftCurrencyA)));
    }

    [Theory]
    [InlineData(4, 0)]
    [InlineData(5, 1)]
    public async Task A_drivers_title_comes_with_the_rank_that_its_goal_names(int rank, int titles)
    {
        State.Character(Characters.Zephro).Rank!.Level = rank;
        await m_anna.Ask("/PlayerGetUpdates", new GetUpdatesRequest());
        Assert.Equal(titles, State.ProgressionReward(ProgressionReward.ZephroRankTitleReward1).CompletedTiers);
    }

    [Fact]
    public async Task A_streak_that_breaks_takes_no_title_away_and_the_next_one_brings_it_no_second_time()
    {
        int coins = Amount(Resources.SoftCurrencyA);
        foreach (int wins in (int[])[5, 0, 5])
        {
            State.Counter(Counters.WinStreak).Value = wins;
            await m_anna.Ask("/PlayerGetUpdates", new GetUpdatesRequest());
            Assert.Equal((true, 1, coins), (State.Owns(ProfileItem.WinStreak1), State.Counter(Counters.ProfileItemsUnlocked).Value, Amount(Resources.SoftCurrencyA)));
        }
    }

    [Fact]
    public async Task An_older_game_that_moves_all_power_ups_on_for_a_rarer_one_gets_it_in_a_place_that_takes_it()
    {
        SlotsGlimlet[] held = Held();
        State.Cards(Glimlet.ProjectileBomb).Level = 1;
        SetGlimletLoadouts request = PowerUps(0);
        request.UpdatedLoadouts![0]!.Updates = [.. held.Select((place, i) => new UpdateGlimletSlot { GlimletSlot = place.Type, Glimlet = i < held.Length - 1 ? held[i + 1].Glimlet : Glimlet.ProjectileBomb })];
        await m_anna.Do("/CardsSetGlimletLoadouts", request, UpdateTypes.UpdateGlimletLoadout);
        Assert.Equal([Glimlet.ProjectileBomb, .. held.Skip(1).Select(place => place.Glimlet)], Held().Select(place => place.Glimlet));

        SlotsGlimlet[] Held() => [.. State.GlimletLoadouts!.First(set => set!.Type == GlimletLoadout.Loadout1)!.GlimletSlots!.Select(place => place!.Copy())];
    }

    [Fact]
    public async Task The_store_sells_for_its_own_price()
    {
        State.Resource(Resources.SoftCurrencyA).Amount = 1300;
        await m_anna.Do("/StorePurchaseBundle", new PurchaseBundleRequest { Bundle = StoreBundles.StoreGlimletSlot1Orange, Quantity = 1 }, UpdateTypes.BundlePurchase);
        await m_anna.Do("/StorePurchaseBundle", new PurchaseBundleRequest { Bundle = StoreBundles.StoreFrameSlot5Chevrons, Quantity = 1 }, UpdateTypes.BundlePurchase);
        Assert.Equal((0, 10, true), (Amount(Resources.SoftCurrencyA), State.Cards(Glimlet.ProjectileRocket).Amount, State.Owns(ProfileItem.ChevronFrame)));
        await m_anna.Do("/ProfileLoadoutSetProfileLoadout", Banner(ProfileItem.ChevronFrame), UpdateTypes.UpdateProfileLoadout);
        Assert.Equal(ProfileItem.ChevronFrame, m_anna.State.ProfileLoadout!.Frame!.Frame);
    }

    public static TheoryData<string, EncodableMessage, ErrorCodes> Cheats => new()
    {
        { "/ChestsUnlockChest", new UnlockChestRequest { ChestOrigin = ChestOrigin.VictorySlot0 }, ErrorCodes.ChestNotLockedCantUnlock },
        { "/ChestsUnlockChest", new UnlockChestRequest { ChestOrigin = ChestOrigin.Season }, ErrorCodes.ChestDoesntExist },
        { "/ChestsOpenChest", new OpenChestRequest { ChestOrigin = ChestOrigin.VictorySlot1 }, ErrorCodes.ChestLockedCantOpen },
        { "/ChestsDebugForceOpenChest", new OpenChestRequest { ChestOrigin = ChestOrigin.VictorySlot1 }, ErrorCodes.ChestLockedCantOpen },
        { "/ChestsFinishUnlockingChestWithBundle", new FinishUnlockingChestWithBundleRequest { ChestOrigin = ChestOrigin.VictorySlot1 }, ErrorCodes.ChestCantReduceTimeNotUnlocking },
        { "/QuestNew", new NewQuestRequest { QuestSlot = QuestSlot.Slot1 }, ErrorCodes.QuestCollectionWrongStatus },
        { "/QuestCollect", new CollectQuestRequest { QuestSlot = QuestSlot.Event }, ErrorCodes.QuestCollectionWrongStatus },
        { "/ClaimGift", new ClaimGiftRequest { FreeGiftType = (FreeGiftType)1 }, ErrorCodes.FreeGiftsDisabled },
        { "/StorePurchaseBundle", new PurchaseBundleRequest { Bundle = StoreBundles.DailyGiftSuperRare, Quantity = 1 }, ErrorCodes.StoreBundleDisabled },
        { "/StorePurchaseBundle", new PurchaseBundleRequest { Bundle = StoreBundles.StoreGlimletSlot1Orange, Quantity = -1 }, ErrorCodes.StoreIllegalQuantity },
        { "/StorePurchaseBundle", new PurchaseBundleRequest { Bundle = StoreBundles.StoreGlimletSlot1Orange, Quantity = 100 }, ErrorCodes.ResourceInsufficientAmount },
        { "/CardsUpgradeCard", new UpgradeCardRequest { Target = (int)Glimlet.ProjectileLightning, GachaCardType = GachaCardType.Glimlet }, ErrorCodes.LoadoutItemLocked },
        { "/CardsUpgradeCard", new UpgradeCardRequest { Target = (int)Characters.Zephro, GachaCardType = GachaCardType.CharacterSpeed }, ErrorCodes.CardsCannotUpgradeMaxLevelReached },
        { "/CharacterRankUp", new RankUpCharacterRequest { Character = (Characters)1 }, ErrorCodes.LoadoutItemLocked },
        { "/CardsSetGlimletLoadouts", PowerUps(Glimlet.ProjectileLightning), ErrorCodes.LoadoutItemLocked },
        { "/CardsSetGlimletLoadouts", PowerUps(Glimlet.BoostSpeed), ErrorCodes.InvalidParameters },
        { "/CardsSetGlimletLoadouts", PowerUps(Glimlet.ProjectileBomb, GlimletSlot.Slot5), ErrorCodes.LoadoutItemTooRare },
        { "/CardsSetCharacterLoadouts", Drivers((Characters)1), ErrorCodes.LoadoutItemLocked },
        { "/CardsSetCharacterLoadouts", Drivers(Characters.Flimmo), ErrorCodes.InvalidParameters },
        { "/CardsSelectCharacterCarParts", Part(CarPartType.Front, CarPart.FlimmoFrontNeu), ErrorCodes.CarPartCharacterMismatch },
        { "/CardsSelectCharacterCarParts", Part(CarPartType.Rear, CarPart.ZephroFrontNeu), ErrorCodes.CarPartTypeMismatch },
        { "/EventEnrolCustom", new EventCustomEnrol { EventId = "tomorrow's" }, ErrorCodes.EventNotFound },
        { "/EventRewardClaim", new EventRewardClaim { EventId = "tomorrow's" }, ErrorCodes.EventNotFound },
        { "/ProfileLoadoutSetProfileLoadout", Banner(ProfileItem.StarsFrame), ErrorCodes.ProfileItemNotUnlocked },
        { "/ProfileLoadoutSetProfileLoadout", Banner(ProfileItem.Progress1), ErrorCodes.ProfileItemTypeInvalid },
        { "/ProfileLoadoutSetProfileLoadout", Banner(ProfileItem.DefaultFrame, badges: 4), ErrorCodes.ProfileLoadoutInvalid },
    };

    [Theory]
    [MemberData(nameof(Cheats), DisableDiscoveryEnumeration = true)]
    public Task Nobody_gets_what_is_not_theirs(string path, EncodableMessage request, ErrorCodes reason) => m_anna.Fail(path, request, reason);

    [Fact]
    public async Task No_request_however_wrong_makes_the_server_fail()
    {
        var random = new Random(5);
        foreach (string path in m_server.Game.Definitions.Endpoints!.Select(one => one!.Path!).Where(path => path is not ("/AccountDelete" or "/accounts/login")))
        {
            for (int i = 0; i < 30; i++)
            {
                var body = new byte[i];
                random.NextBytes(body);
                // small numbers are more often fields that exist
                Array.ForEach([.. Enumerable.Range(0, i / 2)], place => body[place] = (byte)random.Next(0, 6));
                using HttpResponseMessage answer = await m_anna.Post(path, body);
                Assert.True(answer.StatusCode is HttpStatusCode.OK or HttpStatusCode.BadRequest, $"{path} {answer.StatusCode} {Convert.ToHexString(body)}");
            }
        }
        Assert.NotNull(m_anna.State);
    }

    private int Amount(Resources type) => State.Resource(type).Amount;

    private void Lock(ChestOrigin place, ChestType type, ChestCategory category)
    {
        Chest chest = State.Chest(place);
        (chest.Status, chest.ChestType, chest.ChestCategory) = (ChestStatus.Locked, type, category);
    }

    private static SetGlimletLoadouts PowerUps(Glimlet powerUp, GlimletSlot place = GlimletSlot.Slot1) => new()
    {
        ActiveGlimletLoadout = GlimletLoadout.Loadout1,
        UpdatedLoadouts = [new UpdateGlimletLoadout { GlimletLoadout = GlimletLoadout.Loadout1, Updates = [new UpdateGlimletSlot { GlimletSlot = place, Glimlet = powerUp }, null] }, null],
    };

    private static SetCharacterLoadouts Drivers(Characters first) => new()
    {
        ActiveCharacterLoadout = CharacterLoadout.Loadout1,
        UpdatedLoadouts = [new UpdateCharacterLoadout { CharacterLoadout = CharacterLoadout.Loadout1, Updates = [new UpdateCharacterSlot { CharacterSlot = CharacterSlot.Slot1, Character = first }] }],
    };

    private static SelectCharacterCarPartsRequest Part(CarPartType place, CarPart part) => new() { Character = Characters.Zephro, CarParts = [new CarPartTypePair { Type = place, Value = part }] };

    private static ProfileLoadoutSetProfileLoadout Banner(ProfileItem frame, int badges = 1) => new()
    {
        Badges = [.. Enumerable.Range(0, badges).Select(_ => new BadgeLoadout())],
        Title = ProfileItem.Progress1,
        Frame = new FrameLoadout { Frame = frame, Colour = ProfileItem.BlueColour },
        Pattern = new PatternLoadout { Pattern = ProfileItem.DefaultPattern, Colour = ProfileItem.RedColour },
    };
}
