using Corvane.Data.Chests;
using Corvane.Data.Drivers;
using Corvane.Data.PowerUps;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Screens.App;
using Corvane.Screens.Chests;
using Corvane.Screens.Garage;
using Corvane.Screens.Home;
using Corvane.Screens.Race;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Server.Accounts;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The boxes of a player whose progress a server keeps.</summary>
public sealed class BoxTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Whoever_wants_to_leave_at_once_still_sees_what_was_in_the_box()
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing } && DialogSystem.Instance.Empty));
        BundleOpeningPage.Show(answer => ChestsManager.OpenChest(ChestOrigin.VictorySlot0, answer));
        bool hasSeenAll = false;
        Assert.True(m_game.RunUntil(() =>
        {
            m_game.Press(KeyCode.Escape);
            hasSeenAll |= Scenes.FindComponent<OpenContainerSubPage>() is { ShowDoneButton.Value: true };
            return m_game.Seen.Contains("s_menu_bundle_opening") && MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_home_page", CurrentState: GuiPage.State.Showing };
        }));
        Assert.True(hasSeenAll);
    }

    [Fact]
    public void Whoever_presses_on_from_card_to_card_collects_them_at_once()
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing } && DialogSystem.Instance.Empty));
        BundleOpeningPage.Show(answer => ChestsManager.OpenChest(ChestOrigin.VictorySlot0, answer));
        OpenContainerSubPage? page = null;
        Assert.True(m_game.RunUntil(() =>
        {
            m_game.Frames(12);
            m_game.Press(KeyCode.Return);
            return (page = Scenes.FindComponent<OpenContainerSubPage>()) is { ShowDoneButton.Value: true };
        }));
        m_game.Frames(12);
        m_game.Press(KeyCode.Return);
        Assert.True(page!.IsWon || !page.ParentPage.IsUsable);
    }

    /// <summary>The place of the box is empty then, and what was pressed before it is not what the player wants next.</summary>
    [Fact]
    public void After_a_box_keys_go_on_at_the_race()
    {
        Assert.True(m_game.RunUntil(IsHome));
        foreach (Component control in new Component[] { Scenes.FindComponent<HomePlayerView>()!, Places().Find(static place => place.CanOpen)! })
        {
            m_game.Frames(60);
            m_game.Press(KeyCode.DownArrow);
            QXSelectableController.Instance!.SelectThis(control.GetComponentInChildren<QXButton>()!);
            m_game.Press(KeyCode.Return);
            Assert.False(IsHome());
            Assert.True(m_game.RunUntil(() =>
            {
                if (!IsHome())
                {
                    m_game.Press(KeyCode.Escape);                           // at home it would ask whether to quit
                }
                return IsHome();
            }));
        }
        Assert.Equal("Race", QXSelectableController.Instance!.CurrentlySelected!.GetComponentInChildren<Text>()!.Content);

        static bool IsHome() => MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_home_page", CurrentState: GuiPage.State.Showing, IsCovered: false } && DialogSystem.Instance.Empty;
    }

    [Fact]
    public void Boxes_that_come_by_themselves_have_a_place_at_home_which_tells_when_the_next_one_comes()
    {
        Assert.True(m_game.RunUntil(() => IsHome() && DialogSystem.Instance.Empty && Places() is [{ IsUnlocking.Value: true }, ..]));
        Assert.Equal([ChestOrigin.Free, .. ChestsManager.AllVictoryChestSlots], Places().Select(place => place.ChestSlotToTrack));
        m_game.Server.Clock.Advance(TimeSpan.FromHours(9));
        Backend.ServerTime.RefreshServerTime();
        for (int waiting = 2; waiting > 0; waiting--)
        {
            Assert.True(m_game.RunUntil(() => IsHome() && Places() is [{ CanOpen.Value: true }, ..]));
            Assert.Equal(waiting, ChestsManager.GetChest(ChestOrigin.Free)!.PredictedUnlockedCount);
            Places()[0].OnChestSlotClicked();
            Assert.True(m_game.RunUntil(() => Scenes.FindComponent<OpenContainerSubPage>() is { IsOpening.Value: true }));
            Assert.Contains("every 4h", Scenes.FindComponent<ViewSourcedContent>()!.HowOften.Value);
            Assert.True(m_game.RunUntil(() =>
            {
                m_game.Press(KeyCode.Escape);
                return MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_home_page" };
            }));
        }
        Assert.True(m_game.RunUntil(() => Places() is [{ IsUnlocking.Value: true }, ..]));

        static bool IsHome() => MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_home_page", CurrentState: GuiPage.State.Showing };
    }

    /// <summary>An event pays coins, and a box with more of them.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_card_brings_its_own_coins_and_no_others(bool isHurried)
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing } && DialogSystem.Instance.Empty));
        var coins = Scenes.FindComponent<PlayerMainStatsBar>()!.Amounts[Tarvo.Enums.Resources.SoftCurrencyA];
        m_game.Change(state => state.Resource(Tarvo.Enums.Resources.SoftCurrencyA).Amount = 350);
        ChestCards Coins(int amount, int source) => new() { Type = (int)Tarvo.Enums.Resources.SoftCurrencyA, Value = amount, Source = source };
        int box = (int)ChestDefinitions.GetChestTypeFromCategory(ChestCategory.Silver, Tiers.Tier0);
        BundleOpeningPage.Show(show => show(new ContentReceived(new LastChest
        {
            Cards = [new ChestCardTypes { Type = GachaCardType.SoftCurrencyA, Value = [Coins(100, (int)StoreBundles.EventMilestone1), Coins(50, box)] }],
        })));
        OpenContainerSubPage? page = null;
        GatchaCardView? card = null;
        Assert.True(m_game.RunUntil(() => (page = Scenes.FindComponent<OpenContainerSubPage>()) is { IsOpening.Value: true } && (card = page.GetComponentInChildren<GatchaCardView>()) is not null));
        Assert.Equal(200, coins.Value);
        if (isHurried)
        {
            page!.Action_OnInteraction();
        }
        else
        {
            Assert.True(m_game.RunUntil(() => coins.Value > 200));
            Assert.Equal(("300", 300), (card!.LevelString.Value, coins.Value));
        }
        PressUntil(() => page!.TapLabel == StringTable.GetString(Strings.LABEL_TAP_TO_OPEN));
        PressUntil(() => page!.TapLabel == StringTable.GetString(Strings.BUTTON_NEXT_CARD));
        Assert.Equal(300, coins.Value);
        Assert.True(m_game.RunUntil(() => coins.Value > 300));
        Assert.Equal(("350", 350), (card!.LevelString.Value, coins.Value));
        PressUntil(() => page!.ShowDoneButton);
        Assert.Equal(350, coins.Value);
    }

    [Fact]
    public void The_seasons_box_has_a_look_of_its_own_while_it_is_opened()
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing } && DialogSystem.Instance.Empty));
        ChestCards Coins(ChestType box) => new() { Type = (int)Tarvo.Enums.Resources.SoftCurrencyA, Value = 5, Source = (int)box };
        BundleOpeningPage.Show(show => show(new ContentReceived(new LastChest
        {
            Cards = [new ChestCardTypes { Type = GachaCardType.SoftCurrencyA, Value = [Coins(ChestType.SeasonChestLevel1), Coins(ChestType.ZKRTuneUpCTier00)] }],
        })));
        PressUntil(() => Scenes.FindComponent<OpenContainerSubPage>()?.TapLabel.Value == StringTable.GetString(Strings.LABEL_TAP_TO_OPEN));
        Assert.Equal("chest_season", Lid());
        PressUntil(() => Scenes.FindComponent<OpenContainerSubPage>()!.TapLabel == StringTable.GetString(Strings.BUTTON_NEXT_CARD));
        Assert.Equal("chest_season_open", Lid());
        PressUntil(() => Scenes.FindComponent<ViewSourcedContent>() is { HasArtwork.Value: false });

        static string Lid()
        {
            List<Image> pictures = [];
            Scenes.FindComponent<ViewContentVisuals>()!.SceneObject.GetComponentsInChildren(false, pictures);
            return Assert.Single(pictures, picture => picture.Sprite!.Name.StartsWith("chest", StringComparison.Ordinal)).Sprite!.Name;
        }
    }

    /// <summary>Nothing is to be opened or summed up, and no count has to be waited for. A press before the card is seen only brings it.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    [InlineData(90)]
    public void A_single_thing_is_shown_once_and_collected_with_one_press(int framesUntilPress)
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing } && DialogSystem.Instance.Empty));
        m_game.Change(state => state.Resource(Tarvo.Enums.Resources.SoftCurrencyA).Amount = 350);
        BundleOpeningPage.Show(show => show(new ContentReceived(new LastChest
        {
            Cards = [new ChestCardTypes { Type = GachaCardType.SoftCurrencyA, Value = [new ChestCards { Type = (int)Tarvo.Enums.Resources.SoftCurrencyA, Value = 100, Source = (int)StoreBundles.EventMilestone1 }] }],
        })));
        OpenContainerSubPage? page = null;
        GatchaCardView? card = null;
        Assert.True(m_game.RunUntil(() => (page = Scenes.FindComponent<OpenContainerSubPage>()) is { IsOpening.Value: true } && (card = page.GetComponentInChildren<GatchaCardView>()) is not null));
        Assert.Equal(StringTable.GetString("BUTTON_COLLECT"), page!.TapLabel);
        m_game.Frames(framesUntilPress);
        page.Action_GoOn();
        if (framesUntilPress == 0)
        {
            m_game.Frames(60);
            Assert.Equal((true, "+100"), (page.ParentPage.IsUsable, card!.AmountString.Value));
            page.Action_GoOn();
        }
        Assert.True(m_game.RunUntil(() =>
        {
            Assert.False(page.ShowDoneButton);
            return MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_home_page", CurrentState: GuiPage.State.Showing };
        }));
        Assert.Equal(350, Scenes.FindComponent<PlayerMainStatsBar>()!.Amounts[Tarvo.Enums.Resources.SoftCurrencyA].Value);
    }

    /// <summary>It stays longer than others, since the cards that are left are counted, too. A press during a count only ends that.</summary>
    [Theory]
    [InlineData(Strings.LABEL_CARD_UNLOCKED)]
    [InlineData(Strings.LABEL_CARD_UPGRADE)]
    public void Whoever_goes_on_from_a_new_power_up_sees_the_next_card(Strings seen)
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing } && DialogSystem.Instance.Empty));
        m_game.Change(state => (state.Cards(Glimlet.ProjectileLightning).Level, state.Cards(Glimlet.ProjectileLightning).Amount) = (1, 2));
        ChestCards Cards(Glimlet type) => new() { Type = (int)type, Value = 3, Source = (int)StoreBundles.EventMilestone1 };
        BundleOpeningPage.Show(show => show(new ContentReceived(new LastChest
        {
            Cards = [new ChestCardTypes { Type = GachaCardType.Glimlet, Value = [Cards(Glimlet.ProjectileLightning), Cards(Glimlet.ProjectileRocket)] }],
        })));
        GatchaCardView? card = null;
        Assert.True(m_game.RunUntil(() => (card = Scenes.FindComponent<OpenContainerSubPage>()?.GetComponentInChildren<GatchaCardView>())?.ProgressString.Value == StringTable.GetString(seen)));
        Assert.True(m_game.RunUntil(() =>
        {
            Scenes.FindComponent<OpenContainerSubPage>()!.Action_OnInteraction();
            m_game.Frames(6);
            return card!.CardName.Value == GlimletDefinition.Get(Glimlet.ProjectileRocket)!.Name && card.SceneObject.ActiveInHierarchy;
        }));
    }

    /// <summary>Whether the player waits for the card or not.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_next_level_that_costs_nothing_comes_with_the_cards_for_it(bool isHurried)
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing } && DialogSystem.Instance.Empty));
        m_game.Change(state => (state.Cards(Glimlet.ProjectileRocket).Level, state.Cards(Glimlet.ProjectileRocket).Amount) = (1, 5));
        BundleOpeningPage.Show(show => show(new ContentReceived(new LastChest
        {
            Cards =
            [
                new ChestCardTypes { Type = GachaCardType.Glimlet, Value = [new ChestCards { Type = (int)Glimlet.ProjectileRocket, Value = 5, Source = (int)StoreBundles.EventMilestone1 }] },
                new ChestCardTypes { Type = GachaCardType.SoftCurrencyA, Value = [new ChestCards { Type = (int)Tarvo.Enums.Resources.SoftCurrencyA, Value = 5, Source = (int)StoreBundles.EventMilestone1 }] },
            ],
        })));
        OpenContainerSubPage? page = null;
        Assert.True(m_game.RunUntil(() => (page = Scenes.FindComponent<OpenContainerSubPage>()) is { IsOpening.Value: true }));
        if (isHurried)
        {
            m_game.Frames(6);
            page!.Action_Skip();
        }
        Assert.True(m_game.RunUntil(() => GlimletManager.GetGlimletState(Glimlet.ProjectileRocket).Glimlet is { Level: 2, Amount: 1 }));
        Assert.True(m_game.RunUntil(() => isHurried ? page!.ShowDoneButton : page!.GetComponentInChildren<GatchaCardView>()!.ProgressString.Value.StartsWith("1/", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_driver_who_has_come_with_a_league_shows_itself()
    {
        m_game.Change(state =>
        {
            state.Resource(Tarvo.Enums.Resources.Trophies).Amount = 60;
            TrophyRules.Promote(new Call(m_game.Server, m_game.Server.Accounts.Find(Backend.AccountManager.AccountId)!));
        });
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { SceneName: "s_dialog_tier_unlocked", CurrentState: GuiPage.State.Showing }));
        m_game.Frames(40);
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<OpenContainerSubPage>() is { IsWon.Value: true }));
        Assert.Equal(CharacterDefinition.Get(Characters.Tolvek)!.Name, Scenes.FindComponent<WonView>()!.WonName);
    }

    [Theory]
    [InlineData(true, CarPart.ZephroRearSpd)]
    [InlineData(false, CarPart.ZephroFrontSpd)]
    [InlineData(false, CarPart.ZephroRearSpd, CarPart.ZephroFrontSpd)]
    public void A_kart_turns_a_single_new_part_to_the_player(bool isFromBehind, params CarPart[] parts)
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing } && DialogSystem.Instance.Empty));
        BundleOpeningPage.Show(show => show(new ContentReceived(new LastChest
        {
            Cards = [new ChestCardTypes { Type = GachaCardType.CarPart, Value = [.. parts.Select(part => new ChestCards { Type = (int)part, Value = 1 })] }],
        })));
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<WonView>()?.GetComponentInChildren<ViewDriverPreview>() is { ImageReady.Value: true }));
        Transform turntable = Scenes.FindComponent<CarPartPreviewController>()!.RotatorTransform!;
        Assert.Equal(isFromBehind, Vector3.Transform(Vector3.UnitZ, turntable.Rotation).Z > 0);
    }

    [Theory]
    [InlineData(MenuPageIdentifier.home_page, true)]
    [InlineData(MenuPageIdentifier.race_reward, false)]
    public void After_a_race_nobody_is_asked_for_gems_that_he_has_not(MenuPageIdentifier page, bool isAsked)
    {
        m_game.Change(state =>
        {
            Chest box = state.Chest(ChestOrigin.VictorySlot0);
            (box.Status, box.ChestType, box.ChestCategory, box.UnlockTime) = (ChestStatus.Unlocking, ChestType.ZKRTuneUpSTier01, ChestCategory.Emerald, m_game.Server.Clock.Now + 3_600_000);
            state.Resource(Tarvo.Enums.Resources.HardCurrencyA).Amount = 0;
        });
        MenuSystem.Instance.MoveToPage(page, page == MenuPageIdentifier.race_reward ? Won(0) : null);
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPageID == (int)page && MenuSystem.Instance.CurrentState == PageStackSystem<MenuPage>.State.Open));
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.chest_info, new ChestInfoDialogParameters(ChestOrigin.VictorySlot0));
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ChestTypeStateView>() is { IsUnlocking.Value: true }));
        m_game.Frames(2);
        Assert.Equal(isAsked, Scenes.FindComponent<ChestTypeStateView>()!.CanPay);
    }

    [Fact]
    public void A_box_calls_for_the_press_that_starts_its_clock_as_long_as_no_other_clock_runs()
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_home_page", CurrentState: GuiPage.State.Showing }));
        m_game.Change(state =>
        {
            var call = new Call(m_game.Server, m_game.Server.Accounts.Find(Backend.AccountManager.AccountId)!);
            foreach (ChestOrigin place in new[] { ChestOrigin.VictorySlot1, ChestOrigin.VictorySlot2 })
            {
                Chests.Fill(call, state.Chest(place), Chests.TypeOf(call, ChestCategory.Silver), ChestStatus.Locked);
            }
        });
        Assert.True(m_game.RunUntil(() => Label(ChestOrigin.VictorySlot1) == "Unlock" && Label(ChestOrigin.VictorySlot2) == "Unlock"));
        ChestsManager.UnlockChest(ChestOrigin.VictorySlot1);
        Assert.True(m_game.RunUntil(() => Label(ChestOrigin.VictorySlot2) == "1m"));

        static string Label(ChestOrigin origin) => Places().Find(place => place.ChestSlotToTrack == origin)!.Label;
    }

    [Fact]
    public void What_a_race_has_brought_is_still_told_after_its_box_was_opened()
    {
        RaceRewardPageParameters reward = Won(ChestOrigin.VictorySlot0);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.race_reward, reward);
        Assert.True(m_game.RunUntil(() => reward.FullResultsShown));
        RaceRewardPage page = Scenes.FindComponent<RaceRewardPage>()!;
        m_game.Frames(60);
        Assert.True(page.IsChestAwaitingTap);
        page.Action_ChestRecievedTap();
        Assert.True(m_game.RunUntil(() => !page.IsChestAwaitingTap));
        string box = page.ChestString;
        Assert.NotEmpty(box);
        Assert.Equal(("50/150", 50 / 150f), (page.TrophyProgress.Value, page.TierShareAfter.Value));

        List<ViewChestSlot> places = [];
        page.GetComponentsInChildren(includeInactive: false, places);
        places.Find(place => place.ChestSlotToTrack == ChestOrigin.VictorySlot0)!.OnChestSlotClicked();
        Assert.True(m_game.RunUntil(() => ChestsManager.GetChest(ChestOrigin.VictorySlot0) is null));
        Assert.True(m_game.RunUntil(() =>
        {
            Scenes.FindComponent<OpenContainerSubPage>()?.OnBack();
            return page.IsActiveAndEnabled && MenuSystem.Instance.CurrentState == PageStackSystem<MenuPage>.State.Open;
        }));
        Assert.Equal((box, "+30"), (page.ChestString.Value, page.TrophyChangeAmount.Value));
    }

    /// <summary>What the page after a first place tells.</summary>
    /// <param name="place">Where the box stands that was won; 0 if there was no room for one.</param>
    private static RaceRewardPageParameters Won(ChestOrigin place) => new()
    {
        Character = Characters.Zephro,
        Position = 0,
        Rings = 14,
        Before = new PlayerProgress(20, 100, 1, 0),
        After = new PlayerProgress(50, 150, 1, 30),
        VictoryChestSlot = place,
        IsRowFull = place == 0,
    };

    private static List<ViewChestSlot> Places()
    {
        var places = new List<ViewChestSlot>();
        MenuSystem.Instance.CurrentPage!.GetComponentsInChildren(includeInactive: false, places);
        return places;
    }

    /// <summary>Goes on from card to card.</summary>
    private void PressUntil(Func<bool> condition) => Assert.True(m_game.RunUntil(() =>
    {
        if (condition())
        {
            return true;
        }
        Scenes.FindComponent<OpenContainerSubPage>()?.Action_OnInteraction();
        return false;
    }));
}
