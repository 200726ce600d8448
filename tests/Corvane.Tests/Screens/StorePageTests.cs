using System.Reflection;
using Corvane.Backend;
using Corvane.Backend.Requests;
using Corvane.Data.Drivers;
using Corvane.Meta.Economy;
using Corvane.Screens.Garage;
using Corvane.Screens.Store;
using Corvane.Ui.Framework;
using Server.Accounts;
using Server.Faults;
using Server.Rules;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Tests;

/// <summary>The store as players walk through it and buy in it, with the real server.</summary>
public sealed class StorePageTests : IDisposable
{
    /// <summary>Tests begin on a Monday morning, and the event that has a shelf in the store on Friday.</summary>
    private static readonly TimeSpan s_untilWeekend = TimeSpan.FromHours(87);

    private readonly OnlineGame m_game = OnlineGame.LogIn();

    private static StorePage Page => Scenes.FindComponent<StorePage>()!;

    private static StoreBundleDefinitionView Chosen
    {
        get
        {
            var offers = new List<StoreBundleDefinitionView>();
            Page.GetComponentsInChildren(includeInactive: false, offers);
            return Assert.Single(offers, offer => offer.IsChosen);
        }
    }

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_frame_is_bought_once_and_worn_at_once()
    {
        m_game.Change(state => state.Resource(Resource.SoftCurrencyA).Amount = 3000);
        Open(StoreBundles.StoreFrameSlot5Chevrons);
        Buy(times: 2);
        Assert.True(m_game.RunUntil(() => OnlineGame.Player.ProfileLoadout.Frame == ProfileItem.ChevronFrame && DialogSystem.Instance.Empty));
        Assert.Equal((2000, StoreSubPages.Frames), (OnlineGame.Player.GetResourceAmount(Resource.SoftCurrencyA), Page.TabSelected.Value));
        Assert.True(m_game.RunUntil(() => Chosen is { IsOwned.Value: true, Definition.StoreBundleID: StoreBundles.StoreFrameSlot5Chevrons } && !Page.CanBuy));
    }

    [Fact]
    public void The_last_cards_of_a_power_up_are_sold_and_no_more()
    {
        m_game.Change(state =>
        {
            state.Resource(Resource.SoftCurrencyA).Amount = 3000;
            (state.Cards(Glimlet.ProjectileRocket).Level, state.Cards(Glimlet.ProjectileRocket).Amount) = (8, 195);
        });
        Open(StoreBundles.StoreGlimletSlot1Orange);
        while (Page.CanBuy)
        {
            int coins = OnlineGame.Player.GetResourceAmount(Resource.SoftCurrencyA);
            Buy();
            Assert.True(m_game.RunUntil(() => OnlineGame.Player.GetResourceAmount(Resource.SoftCurrencyA) != coins && DialogSystem.Instance.Empty && !StoreManager.IsPurchasing));
            m_game.Frames(10);
        }
        Assert.Equal((true, false), (Chosen.IsOwned.Value, m_game.Written.Exists(line => line.Contains("StorePurchaseLimitReached", StringComparison.Ordinal))));
    }

    [Fact]
    public void Cards_that_are_bought_run_into_the_bar_and_those_of_another_power_up_are_there_at_once()
    {
        m_game.Change(state => (state.Resource(Resource.SoftCurrencyA).Amount, state.Cards(Glimlet.ProjectileRocket).Level, state.Cards(Glimlet.ProjectileRocket).Amount) = (3000, 2, 1));
        Open(StoreBundles.StoreGlimletSlot1Orange);
        var bar = Scenes.FindComponent<ViewGlimletCard>()!.NormalisedUpgradeProgress;
        float before = bar;
        Buy();
        Assert.True(m_game.RunUntil(() => bar != before));
        Assert.InRange(bar.Value, before, before + 0.2f);
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.Empty));
        Assert.InRange(bar.Value, before, 0.99f);
        Page.OnEnter(new StorePageParameters(StoreBundles.StoreGlimletSlot1Blue));
        m_game.Frames(5);
        Assert.Equal(0, bar.Value);
    }

    /// <summary>The store was opened for coins, as by the plus of their counter.</summary>
    [Theory]
    [InlineData(161, "#C4213B")]
    [InlineData(162, "#0C2C36")]
    public void Details_lead_to_the_power_up_with_the_price_of_its_next_level_and_back_to_its_offer(int coins, string priceColour)
    {
        m_game.Change(state => (state.Resource(Resource.SoftCurrencyA).Amount, state.Cards(Glimlet.ProjectileRocket).Level) = (coins, 2));
        Open(StoreBundles.SoftCurrencyABundle1);
        Assert.False(AsksForDetails());
        Page.OnEnter(new StorePageParameters(StoreBundles.StoreGlimletSlot1Orange));
        Page.Action_Buy();
        Assert.False(AsksForDetails());
        m_game.Press(KeyCode.Escape);
        Assert.True(AsksForDetails());
        var texts = new List<Text>();
        MenuSystem.Instance.CurrentPage!.GetComponentsInChildren(includeInactive: false, texts);
        Assert.Equal(("Rocket", Colour.Parse(priceColour)), (Scenes.FindComponent<UpgradeGlimletDialog>()!.GlimletName.Value, texts.Single(text => text.Content == "162").Colour));
        m_game.Press(KeyCode.Escape);
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_store_page", CurrentState: GuiPage.State.Showing }));
        Assert.Equal(StoreBundles.StoreGlimletSlot1Orange, Chosen.Definition!.StoreBundleID);

        bool AsksForDetails()
        {
            m_game.Frames(60);
            m_game.Press(KeyCode.I);
            m_game.Frames(120);
            return m_game.Seen.Contains("s_menu_glimlet_info_page");
        }
    }

    [Fact]
    public void Parts_that_the_player_has_are_not_promised_again()
    {
        m_game.Change(state =>
        {
            var call = new Call(m_game.Server, m_game.Server.Accounts.Find(Backend.AccountManager.AccountId)!);
            Array.ForEach([CarPart.ZephroFrontSpd, CarPart.ZephroWheelsSpd], part => Belongings.GivePart(call, part));
        });
        Open(StoreBundles.CarPartBundleZephroSpeed);
        var lines = new List<StoreFrontLine>();
        Page.GetComponentsInChildren(includeInactive: false, lines);
        Assert.Equal([true, false, true], lines.Select(line => line.Label == "Yours already"));
        Assert.Equal(("×1", true), (Chosen.Amount.Value, Page.CanBuy.Value));
    }

    [Fact]
    public void Parts_for_a_driver_whom_the_player_has_yet_to_win_are_sold_with_a_lock()
    {
        Open(StoreBundles.CarPartBundleDrelkSpeed);
        Assert.Equal((StoreBundles.CarPartBundleDrelkSpeed, true, false), (Chosen.Definition!.StoreBundleID, Chosen.ContainsLockedCharacter.Value, Chosen.IsOwned.Value));
        Assert.Equal(CharacterDefinition.Get(Characters.Drelk)!.LockedDescription, Scenes.FindComponent<StoreFront>()!.Description.Value);
    }

    [Fact]
    public void A_purchase_that_fails_costs_nothing_and_can_be_tried_again()
    {
        m_game.Change(state => state.Resource(Resource.HardCurrencyA).Amount = 100);
        OnlineGame.BearFailures();
        Open(StoreBundles.SoftCurrencyABundle1);
        m_game.Server.Faults.Add("/StorePurchaseBundle", Fault.Refused, times: 1);
        Buy();
        Assert.True(m_game.RunUntil(() => !StoreManager.IsPurchasing && !Scenes.FindComponent<ConfirmPurchaseDialog>()!.GetComponentInChildren<StoreBundleDefinitionView>()!.Purchasing));
        Assert.Equal(100, OnlineGame.Player.GetResourceAmount(Resource.HardCurrencyA));
        Scenes.FindComponent<ConfirmPurchaseDialog>()!.ConfirmPurchase();
        Assert.True(m_game.RunUntil(() => OnlineGame.Player.GetResourceAmount(Resource.HardCurrencyA) == 90));
    }

    /// <summary>Whoever closes the question, since nothing seems to happen, would buy it a second time.</summary>
    [Fact]
    public void What_is_bought_while_nobody_can_be_reached_is_not_on_offer_again_before_the_answer()
    {
        m_game.Change(state => state.Resource(Resource.HardCurrencyA).Amount = 100);
        Open(StoreBundles.SoftCurrencyABundle1);
        Assert.True(m_game.RunUntil(() => !RESTQueue.CallInProgress));
        Uri gatekeeper = URLManager.GatekeeperURL!;
        URLManager.GatekeeperURL = new Uri("http://127.0.0.1:9/gatekeeper");
        EndpointManager.Initialise("http://127.0.0.1:9");
        Buy();
        Assert.True(m_game.RunUntil(() => AccountManager.Instance is { IsPlaying: false }));
        m_game.Press(KeyCode.Escape);
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.Empty));
        Assert.False(Page.CanBuy);
        URLManager.GatekeeperURL = gatekeeper;
        Assert.True(m_game.RunUntil(() => Page.CanBuy));
        Assert.Equal(90, OnlineGame.Player.GetResourceAmount(Resource.HardCurrencyA));
    }

    [Fact]
    public void A_box_opens_although_the_server_goes_away_before_it_has_said_that_it_is_paid()
    {
        m_game.Change(state => state.Resource(Resource.HardCurrencyA).Amount = 100);
        Open(StoreBundles.StoreChestGlimletB);
        m_game.Server.Faults.Add("/StorePurchaseBundle", Fault.Cut, times: 1);
        Buy(times: 2);
        Assert.True(m_game.RunUntil(() => m_game.Seen.Contains("s_menu_bundle_opening") && DialogSystem.Instance.Empty), string.Join('\n', m_game.Written));
        Assert.Equal(92, OnlineGame.Player.GetResourceAmount(Resource.HardCurrencyA));
    }

    [Fact]
    public void Whoever_only_presses_on_after_a_purchase_does_not_buy_again()
    {
        m_game.Change(state => state.Resource(Resource.HardCurrencyA).Amount = 100);
        Open(StoreBundles.SoftCurrencyABundle1);
        Buy();
        Assert.True(m_game.RunUntil(() => OnlineGame.Player.GetResourceAmount(Resource.HardCurrencyA) == 90 && DialogSystem.Instance.Empty && !StoreManager.IsPurchasing));
        for (int i = 0; i < 6; i++)
        {
            m_game.Frames(30);
            m_game.Press(KeyCode.Return);
        }
        m_game.Frames(60);
        Assert.Equal(90, OnlineGame.Player.GetResourceAmount(Resource.HardCurrencyA));
    }

    /// <summary>The news of a race may come while the player is in the store.</summary>
    [Fact]
    public void A_new_league_changes_what_is_on_offer_before_it_is_paid()
    {
        m_game.Change(state => state.Resource(Resource.HardCurrencyA).Amount = 100);
        Open(StoreBundles.SoftCurrencyABundle1);
        Page.Action_Buy();
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        StoreBundleDefinitionView asked = Scenes.FindComponent<ConfirmPurchaseDialog>()!.GetComponentInChildren<StoreBundleDefinitionView>()!;
        Assert.Equal(("×250", "×250"), (asked.Amount.Value, Chosen.Amount.Value));
        m_game.Change(state => state.Tier = Tiers.Tier10);
        Assert.True(m_game.RunUntil(() => (asked.Amount.Value, Chosen.Amount.Value) == ("×410", "×410")));
        int coins = OnlineGame.Player.GetResourceAmount(Resource.SoftCurrencyA);
        Scenes.FindComponent<ConfirmPurchaseDialog>()!.ConfirmPurchase();
        Assert.True(m_game.RunUntil(() => OnlineGame.Player.GetResourceAmount(Resource.SoftCurrencyA) == coins + 410));
    }

    [Fact]
    public void Nothing_of_one_offer_stays_on_the_card_of_the_next()
    {
        Open(StoreBundles.StoreChestGlimletB);
        var seen = new Dictionary<StoreBundles, string>();
        for (int tab = 0; tab < 4; tab++, Page.Action_SwitchToNextPage())
        {
            StoreSubPage shelves = Scenes.FindComponent<StoreSubPage>()!;
            foreach (StoreBundleDefinitionView offer in shelves.Offers.Concat(shelves.Offers.Reverse()))
            {
                offer.Button.OnClick.Invoke();
                string shown = Describe(Scenes.FindComponent<StoreFront>()!);
                Assert.Equal(seen.GetValueOrDefault(offer.Definition!.StoreBundleID, shown), shown);
                seen[offer.Definition.StoreBundleID] = shown;
            }
        }
        Assert.True(seen.Count > 50);
    }

    [Fact]
    public void An_event_opens_a_shelf_and_closes_it_with_all_that_hangs_on_it()
    {
        m_game.Change(state => (state.Resource(Resource.Level).Amount, state.Resource(Resource.SoftCurrencyA).Amount) = (5, 5000));
        m_game.Server.Clock.Advance(s_untilWeekend);
        m_game.Restart();
        Assert.True(m_game.Connect());
        Open(StoreBundles.ChallengeChest2);
        Assert.Equal((StoreBundles.ChallengeChest2, true), (Chosen.Definition!.StoreBundleID, Chosen.EventEnrolment is not null));
        Page.Action_Buy();
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        m_game.Server.Clock.Advance(TimeSpan.FromDays(3));
        Backend.ServerTime.RefreshServerTime();
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.Empty && Chosen.Definition!.StoreBundleID != StoreBundles.ChallengeChest2));
    }

    [Fact]
    public void What_an_event_sells_once_says_so_when_it_is_bought()
    {
        m_game.Change(state => (state.Resource(Resource.Level).Amount, state.Resource(Resource.HardCurrencyA).Amount) = (5, 100));
        m_game.Server.Clock.Advance(s_untilWeekend);
        m_game.Restart();
        Assert.True(m_game.Connect());
        Open(StoreBundles.ChallengeChest1);
        StoreFront front = Scenes.FindComponent<StoreFront>()!;
        Assert.NotEqual("You have all you can have of this.", front.Description.Value);
        Buy();
        Assert.True(m_game.RunUntil(() => Chosen.IsOwned.Value));
        Assert.True(m_game.RunUntil(() => front.Description.Value == "You have all you can have of this."));
    }

    /// <summary>The event of the third weekend brings a shelf and cards of its own.</summary>
    [Theory]
    [InlineData(0, "shelf", "offer")]
    [InlineData(14, "lost cogs shelf", "lost cogs offer")]
    public void Shelves_that_come_and_go_leave_the_chosen_offer_the_keys_and_the_order_as_they_were(int days, string shelf, string card)
    {
        m_game.Change(state => state.Resource(Resource.Level).Amount = 5);
        Open(StoreBundles.StoreChestGlimletA);
        m_game.Press(KeyCode.RightArrow);
        StoreBundles chosen = Chosen.Definition!.StoreBundleID;
        StoreBundles[] before = Shown();
        Pass(s_untilWeekend + TimeSpan.FromDays(days));
        Assert.True(m_game.RunUntil(() => Shown().Length > before.Length));
        Assert.Equal(before, Shown()[^before.Length..]);
        StoreBundleDefinitionView first = Scenes.FindComponent<StoreSubPage>()!.Offers[0];
        Assert.Equal((shelf, card), (first.GetComponentInParent<StoreLayoutDefinitionView>()!.SceneObject.Name, first.SceneObject.Name));
        Assert.Equal((chosen, true), (Chosen.Definition!.StoreBundleID, QXSelectableController.Instance!.IsCurrentSelection(Chosen.Button)));
        Pass(TimeSpan.FromDays(3));
        Assert.True(m_game.RunUntil(() => Shown().Length == before.Length));
        Assert.Equal(before, Shown());
        Assert.Equal((chosen, true), (Chosen.Definition!.StoreBundleID, QXSelectableController.Instance!.IsCurrentSelection(Chosen.Button)));

        void Pass(TimeSpan time)
        {
            m_game.Server.Clock.Advance(time);
            Backend.ServerTime.RefreshServerTime();
            Backend.Player.PlayerStateManager.Instance!.DoGetNewUpdates();
        }

        // as they are seen from left to right and from top to bottom
        static StoreBundles[] Shown()
        {
            var offers = new List<StoreBundleDefinitionView>();
            Page.GetComponentsInChildren(includeInactive: false, offers);
            return [.. offers.Select(offer => offer.Definition!.StoreBundleID)];
        }
    }

    private static string Describe(StoreFront front)
    {
        var lines = new List<StoreFrontLine>();
        Page.GetComponentsInChildren(includeInactive: false, lines);
        IEnumerable<object?> values = from property in typeof(StoreFront).GetProperties(BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.Instance)
                                      where property.PropertyType.Name.StartsWith("Bindable", StringComparison.Ordinal)
                                      let bindable = property.GetValue(front)
                                      select bindable.GetType().GetProperty("Value")!.GetValue(bindable) is Sprite sprite ? sprite.Name : bindable.GetType().GetProperty("Value")!.GetValue(bindable);
        return string.Join('|', values.Concat(lines.Select(line => line.Label.Value)));
    }

    private void Open(StoreBundles offer)
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing } && DialogSystem.Instance.Empty));
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.store_page, new StorePageParameters(offer));
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_store_page", CurrentState: GuiPage.State.Showing }));
    }

    private void Buy(int times = 1)
    {
        Page.Action_Buy();
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        for (; times > 0; times--)
        {
            Scenes.FindComponent<ConfirmPurchaseDialog>()!.ConfirmPurchase();
        }
    }
}
