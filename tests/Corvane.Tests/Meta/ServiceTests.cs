using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data.Drivers;
using Corvane.Data.Store;
using Corvane.Meta.Economy;
using Corvane.Meta.Platform;
using Corvane.Meta.Roster;
using Corvane.Platform.Metrics;
using Quillon;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;
using PlayerState = StateServerApi.PlayerState;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Tests;

/// <summary>What players win, buy and choose between races: asked of the services, answered by the real server, seen in the player's state.</summary>
public sealed class ServiceTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    private static LocalPlayerState Player => OnlineGame.Player;

    /// <summary>What the server keeps, for a test to change.</summary>
    private PlayerState State => m_game.Server.Accounts.All.Single().State;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_box_opens_once_and_shows_what_it_gave()
    {
        Assert.True(ChestsManager.IsAbleToOpen());
        int coins = ResourceManager.GetResource(Resource.SoftCurrencyA);
        ContentReceived content = Wait<ContentReceived?>(answer => ChestsManager.OpenChest(ChestOrigin.VictorySlot0, answer))!;
        int won = content.GatchaCardDeltas.Single(one => one.GatchaCardType == GachaCardType.SoftCurrencyA).AmountDelta;
        Assert.Equal((true, coins + won), (won > 0, ResourceManager.GetResource(Resource.SoftCurrencyA)));
        Assert.Contains(content.GatchaCardDeltas, one => one.GatchaCardType == GachaCardType.Glimlet && Player.GetGlimletState((Glimlet)one.Target).Glimlet.Amount >= one.AmountDelta);
        Assert.Null(ChestsManager.GetChest(ChestOrigin.VictorySlot0));
        Assert.Null(Wait<ContentReceived?>(answer => ChestsManager.OpenChest(ChestOrigin.VictorySlot0, answer)));
    }

    [Fact]
    public void Teams_that_the_server_changes_by_itself_reach_the_garage()
    {
        Characters old = CharactersManager.Instance!.GetCurrentCharacter(), chosen = old == Characters.Kestra ? Characters.Zephro : Characters.Kestra;
        m_game.Change(state => state.CharacterLoadouts!.First(team => team!.Type == state.ActiveCharacterLoadout)!.CharacterSlots![0]!.Character = chosen);
        Assert.Equal(chosen, CharactersManager.Instance.GetCurrentCharacter());
        m_game.Change(state =>
        {
            state.CharacterLoadouts!.First(team => team!.Type == state.ActiveCharacterLoadout)!.CharacterSlots![0]!.Character = (Characters)5;
            state.ActiveCharacterLoadout = (CharacterLoadout)5;
        });
        Assert.Equal(3, CharactersManager.Instance.GetCharactersInActiveLoadout().Distinct().Count(driver => CharacterDefinition.Get(driver) is not null));
    }

    [Fact]
    public void A_level_beyond_all_levels_does_not_stop_the_game()
    {
        m_game.Change(state => state.Resource(Resource.Level).Amount = int.MaxValue);
        Assert.Equal(int.MaxValue, Player.GetResourceAmount(Resource.Level));
    }

    [Fact]
    public void The_clock_of_one_box_runs_at_a_time_and_can_be_paid_off()
    {
        m_game.Change(state =>
        {
            foreach (ChestOrigin slot in (ChestOrigin[])[ChestOrigin.VictorySlot0, ChestOrigin.VictorySlot1])
            {
                Chest chest = state.Chest(slot);
                (chest.Status, chest.UnlockedCount, chest.ChestType, chest.ChestCategory) = (ChestStatus.Locked, 0, ChestType.ZKRTuneUpSTier01, ChestCategory.Emerald);
            }
        });
        Assert.True(ChestsManager.IsAbleToStartUnlock());
        Assert.True(Wait<bool>(answer => ChestsManager.UnlockChest(ChestOrigin.VictorySlot0, answer)));
        Assert.False(ChestsManager.IsAbleToStartUnlock());
        Assert.False(Wait<bool>(answer => ChestsManager.UnlockChest(ChestOrigin.VictorySlot1, answer)));
        m_game.Change(state => state.Resource(Resource.HardCurrencyA).Amount = 3);
        Assert.NotNull(Wait<ContentReceived?>(answer => ChestsManager.FinishUnlockingChest(ChestOrigin.VictorySlot0, new ResourceAmount(Resource.HardCurrencyA, 3), answer)));
        Assert.Null(ChestsManager.GetChest(ChestOrigin.VictorySlot0));
    }

    [Fact]
    public void A_power_up_is_improved_for_its_cards_and_its_price()
    {
        m_game.Change(state => (state.Cards(Glimlet.ProjectileRocket).Level, state.Cards(Glimlet.ProjectileRocket).Amount) = (2, 8));
        Assert.Equal(Glimlet.ProjectileRocket, GlimletManager.FindUpgradableGlimlet(ensurePlayerCanAfford: true)?.Type);
        ResourceAmount cost = GlimletManager.GetUpgradeCost(Glimlet.ProjectileRocket)!;
        int before = ResourceManager.GetResource(cost.Type);
        var spent = new List<int>();
        MetricsCollector.Collected += Hear;
        Assert.True(Wait<bool>(answer => GlimletManager.Instance!.UpgradeGlimlet(Glimlet.ProjectileRocket, cost, answer)));
        MetricsCollector.Collected -= Hear;
        Assert.Equal([cost.Amount], spent);
        Assert.Equal((3, before - cost.Amount), (Player.GetGlimletState(Glimlet.ProjectileRocket).Glimlet.Level, ResourceManager.GetResource(cost.Type)));
        Assert.False(Wait<bool>(answer => GlimletManager.Instance!.UpgradeGlimlet(Glimlet.ProjectileRocket, cost, answer)));
        Assert.Equal((0, false), (GlimletManager.CountUpgradeableGlimlets(), GlimletManager.Instance!.GlimletUpgradeInProgress));

        void Hear(MetricsEvent one) => spent.AddRange(one is MetricsEvent.ResourceChange { IsSpend: true } price ? [price.Quantity] : []);
    }

    [Fact]
    public void Experience_brings_a_driver_to_its_next_rank()
    {
        CharactersManager drivers = CharactersManager.Instance!;
        Assert.Null(Wait<ContentReceived?>(answer => drivers.UpgradeCharacterRank(Characters.Zephro, answer)));
        m_game.Change(state => state.Character(Characters.Zephro).Rank!.Xp = 45);
        Assert.Equal((Characters.Zephro, 1), (drivers.FindRankableCharacter()?.Type, CharactersManager.CountUpgradeableCharacters()));
        int rank = Player.GetCharacterState(Characters.Zephro).Rank.Level;
        Assert.NotNull(Wait<ContentReceived?>(answer => drivers.UpgradeCharacterRank(Characters.Zephro, answer)));
        Assert.Equal((rank + 1, null), (Player.GetCharacterState(Characters.Zephro).Rank.Level, drivers.FindRankableCharacter()));
    }

    [Fact]
    public void An_offer_is_paid_for_as_soon_as_it_is_bought()
    {
        m_game.Change(state => state.Resource(Resource.SoftCurrencyA).Amount = 1000);
        StoreBundleDefinition offer = StoreBundleDefinition.Get(StoreBundles.StoreGlimletSlot1Orange)!;
        var told = new List<MetricsEvent>();
        MetricsCollector.Collected += Hear;
        int price = StoreManager.GetResourceAmountCost(offer).Amount, cards = Player.GetGlimletState(Glimlet.ProjectileRocket).Glimlet.Amount;
        Assert.NotNull(Wait<ContentReceived?>(answer =>
        {
            StoreManager.PurchaseStoreBundle(offer.StoreBundleID, answer);
            Assert.Equal((1000, 1000 - price), (Player.GetResourceAmount(Resource.SoftCurrencyA), ResourceManager.GetResource(Resource.SoftCurrencyA)));
        }));
        Assert.Equal((1000 - price, 1000 - price), (Player.GetResourceAmount(Resource.SoftCurrencyA), ResourceManager.GetResource(Resource.SoftCurrencyA)));
        Assert.True(Player.GetGlimletState(Glimlet.ProjectileRocket).Glimlet.Amount > cards);
        Assert.Null(Wait<ContentReceived?>(answer => StoreManager.PurchaseStoreBundle(offer.StoreBundleID, answer, quantity: 100)));
        Assert.Equal(1000 - price, ResourceManager.GetResource(Resource.SoftCurrencyA));
        MetricsCollector.Collected -= Hear;
        Assert.Equal(price, Assert.Single(told.OfType<MetricsEvent.ResourceChange>(), change => change.IsSpend).Quantity);
        Assert.Equal((-price, "500-999", "ProjectileRocket"), Assert.Single(told.OfType<MetricsEvent.PurchaseGlimlets>()) is var bought ? (bought.TokensChange, bought.TokensTotalBucket, bought.Type) : default);

        void Hear(MetricsEvent one) => told.Add(one);
    }

    [Fact]
    public void The_gifts_of_a_day_can_be_taken_one_after_the_other_with_a_pause()
    {
        Assert.True(FreeGiftManager.IsFreeGiftCollectable(FreeGiftType.DailyFreeGift));
        Assert.NotNull(Wait<ContentReceived?>(answer => FreeGiftManager.CollectGift(FreeGiftType.DailyFreeGift, answer)));
        Assert.False(FreeGiftManager.IsFreeGiftCollectable(FreeGiftType.DailyFreeGift));
        Assert.InRange(FreeGiftManager.GetCollectionTime(FreeGiftType.DailyFreeGift), DateTime.UtcNow, DateTime.UtcNow.AddDays(1));
        Assert.Null(Wait<ContentReceived?>(answer => FreeGiftManager.CollectGift(FreeGiftType.DailyFreeGift, answer)));
        m_game.Server.Clock.Advance(TimeSpan.FromMinutes(16));
        Assert.NotNull(Wait<ContentReceived?>(answer => FreeGiftManager.CollectGift(FreeGiftType.DailyFreeGift, answer)));
    }

    [Fact]
    public void A_team_that_was_put_together_is_the_players_own()
    {
        CharactersManager drivers = CharactersManager.Instance!;
        Characters old = drivers.GetCurrentCharacter();
        Characters other = drivers.ClientVisibleCharacterIDs.First(driver => drivers.GetCachedCharacterSlotIndex(CharactersManager.PlayerLoadout, driver) < 0);
        drivers.SwitchCharacterCache(CharactersManager.PlayerLoadout, old, other);
        Assert.True(Wait<bool>(drivers.UpdateCharacterLoadouts));
        Assert.Equal(other, Player.SelectedCharacter);
        Assert.Equal(other, State.CharacterLoadouts!.First(team => team!.Type == CharactersManager.PlayerLoadout)!.CharacterSlots!.First(slot => slot!.Type == CharacterSlot.Slot1)!.Character);
    }

    [Fact]
    public void The_player_races_with_the_team_in_use()
    {
        CharactersManager drivers = CharactersManager.Instance!;
        drivers.SwitchActiveCachedCharacterLoadout(CharacterLoadout.Loadout3);
        Assert.True(Wait<bool>(drivers.UpdateCharacterLoadouts));
        Assert.Equal((CharacterLoadout.Loadout3, drivers.GetCurrentCharacter()), (Player.ActiveCharacterLoadout, Player.SelectedCharacter));
        Assert.True(CharactersManager.ActiveLoadoutIsUnchanged());
        drivers.SwitchActiveCachedCharacterLoadout(CharactersManager.PlayerLoadout);
        drivers.SwitchCharacterCache(CharactersManager.PlayerLoadout, drivers.GetCurrentCharacter(), drivers.FindNewCharacter()!.Type);
        Assert.True(Wait<bool>(drivers.UpdateCharacterLoadouts));
        Assert.False(CharactersManager.ActiveLoadoutIsUnchanged());
    }

    [Fact]
    public void A_part_that_was_chosen_is_on_the_kart()
    {
        CarPart before = Player.GetCharacterState(Characters.Zephro).GetSelectedCarPart(CarPartType.Front);
        CarPart chosen = CarPartsManager.GetVisibleCarParts(Characters.Zephro, CarPartType.Front).Select(part => part.CarPart).First(part => part != before);
        m_game.Change(state => state.Cards(chosen).Level = 1);
        var told = new List<MetricsEvent>();
        MetricsCollector.Collected += Hear;
        Assert.True(Wait<bool>(answer => CarPartsManager.SetSelectedCarParts(Characters.Zephro, new Dictionary<CarPartType, CarPart> { [CarPartType.Front] = chosen }, answer)));
        Assert.Equal(chosen, Player.GetCharacterState(Characters.Zephro).GetSelectedCarPart(CarPartType.Front));
        Assert.False(Wait<bool>(answer => CarPartsManager.SetSelectedCarParts(Characters.Zephro, new Dictionary<CarPartType, CarPart> { [CarPartType.Rear] = chosen }, answer)));
        MetricsCollector.Collected -= Hear;
        Assert.Equal([new MetricsEvent.CustomisationApplied("Front", before.GetString(), "car_parts", "Front", chosen.GetString(), "car_parts")], told);

        void Hear(MetricsEvent one) => told.Add(one);
    }

    [Fact]
    public void Badges_count_what_is_new_and_forget_it_when_it_was_seen()
    {
        const ClientNotificationCategory category = ClientNotificationCategory.NewProfileItems;
        ClientNotificationManager news = ProcessManager.GetSystem<ClientNotificationManager>()!;
        m_game.Change(state => state.ClientNotifications = [.. new[] { 1, 2 }.Select(payload => new PlayerClientNotification { ClientNotificationCategory = category, Payload = payload })]);
        Assert.Equal([1, 2], news.GetNotificationCategoryPayload(category));
        news.MarkNotificationsOfCategorySeen(category, [1]);
        Assert.Equal([2], news.GetNotificationCategoryPayload(category));
        Assert.True(m_game.RunUntil(() => State.ClientNotifications!.Length == 1));
        Assert.True(m_game.RunUntil(() => Player.ClientNotifications.Count == 1));
        Assert.Equal([2], news.GetNotificationCategoryPayload(category));
    }

    /// <summary>The answer to something that is asked of a service; it has to come exactly once.</summary>
    private T Wait<T>(Action<Action<T>> ask)
    {
        var answers = new List<T>();
        ask(answers.Add);
        Assert.True(m_game.RunUntil(() => answers.Count > 0));
        return Assert.Single(answers);
    }
}
