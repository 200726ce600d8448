using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Race.Simulation;
using Corvane.Screens.Chests;
using Corvane.Screens.Flow;
using Corvane.Screens.Garage;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Server.Accounts;
using Server.Faults;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The garage of a player whose progress a server keeps.</summary>
public sealed class GarageOnlineTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Cards_and_coins_bring_a_power_up_to_its_next_level()
    {
        m_game.Change(state =>
        {
            state.Cards(Glimlet.ProjectileRocket).Amount = 5;
            state.Resource(Tarvo.Enums.Resources.SoftCurrencyA).Amount = 1000;
        });
        UpgradeGlimletDialog page = Open<UpgradeGlimletDialog>(MenuPageIdentifier.glimlet_info_page, new UpgradeGlimletDialogParameters(Glimlet.ProjectileRocket));
        page.Action_Upgrade();
        page.Action_Upgrade();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<UpgradeGlimletCompleteOverlay>() is { IsFeast.Value: true }));
        Assert.Equal((2, 2), (GlimletManager.GetGlimletState(Glimlet.ProjectileRocket).Glimlet.Level, Growth<UpgradeGlimletCompleteOverlay>().NextLevel.Value));
        Scenes.FindComponent<UpgradeGlimletCompleteOverlay>()!.OnBack();
        Assert.Equal((false, 3), (page.CanUpgrade.Value, Growth<UpgradeGlimletDialog>().NextLevel.Value));
    }

    [Fact]
    public void A_player_who_does_not_wait_for_the_next_level_finds_it_on_the_page()
    {
        m_game.Change(state =>
        {
            state.Cards(Glimlet.ProjectileRocket).Amount = 50;
            state.Resource(Tarvo.Enums.Resources.SoftCurrencyA).Amount = 1000;
        });
        m_game.Server.Faults.Add("/CardsUpgradeCard", Fault.Late(1.5), times: 1);
        UpgradeGlimletDialog page = Open<UpgradeGlimletDialog>(MenuPageIdentifier.glimlet_info_page, new UpgradeGlimletDialogParameters(Glimlet.ProjectileRocket));
        page.Action_Upgrade();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<UpgradeGlimletCompleteOverlay>()?.ParentPage is { IsUsable: true }));
        m_game.Press(KeyCode.Escape);
        Assert.True(m_game.RunUntil(() => !OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.power_up_upgrade)));
        Assert.Equal((false, 2), (page.CanUpgrade.Value, Growth<UpgradeGlimletDialog>().NextLevel.Value));
        Assert.True(m_game.RunUntil(() => page.CanUpgrade));
        Assert.Equal(3, Growth<UpgradeGlimletDialog>().NextLevel.Value);
    }

    [Fact]
    public void A_rank_is_taken_once_and_shows_what_it_brings()
    {
        m_game.Change(state => state.Character(Characters.Zephro).Rank!.Xp = 45);
        Open<DriverInfoPage>(MenuPageIdentifier.team_info, new DriverInfoPageParameters(Characters.Zephro)).Action_TakeRank();
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage?.SceneName == "s_menu_bundle_opening"));
        Assert.True(m_game.RunUntil(() => CharactersManager.GetCharacterState(Characters.Zephro).Rank.Level == 1));
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ViewSourcedContent>() is { Rank.Value: "2" }));
    }

    /// <summary>Ranks cost nothing at present.</summary>
    [Fact]
    public void Whoever_cannot_pay_for_a_rank_is_told_so()
    {
        m_game.Change(state => state.Character(Characters.Zephro).Rank!.Xp = 45);
        DriverInfoPage page = Open<DriverInfoPage>(MenuPageIdentifier.team_info, new DriverInfoPageParameters(Characters.Zephro));
        ClientDataApi.StoreTierContentAndCost rank = StoreBundleDefinition.Get(CharactersManager.GetCharacterState(Characters.Zephro).GetCharacterRankDefinition(1)!.RankBundle)!.GetContentAndCosts(0)!;
        ClientDataApi.StoreBundleCost?[]? usual = rank.Costs;
        rank.Costs = [new ClientDataApi.StoreBundleCost { Type = Tarvo.Enums.Resources.HardCurrencyA, Amount = 1000 }];
        page.Action_TakeRank();
        rank.Costs = usual;
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ViewGeneralFeedbackMessage>()?.Message.Value == StringTable.GetString(Strings.LABEL_CANNOT_AFFORD_RANK_UP)));
        Assert.False(CharactersManager.Instance!.CharacterUpgradeInProgress);
    }

    /// <summary>Enter does what the orange button does, also twice in a row; another key changes the place.</summary>
    [Fact]
    public void By_keys_a_rank_and_a_level_that_are_ready_are_taken_and_no_price_is_paid_unread()
    {
        m_game.Change(state =>
        {
            state.Character(Characters.Zephro).Rank!.Xp = 45;
            state.Cards(Glimlet.ProjectileRocket).Amount = 5;
            state.Resource(Tarvo.Enums.Resources.SoftCurrencyA).Amount = 1000;
        });
        CharacterSelectSubPage drivers = Open<CharacterSelectSubPage>(MenuPageIdentifier.garage_page, null);
        m_game.Press(KeyCode.R);
        Assert.True(drivers.IsSwitching);
        m_game.Frames(20);
        m_game.Press(KeyCode.Escape);
        m_game.Frames(20);
        m_game.Press(KeyCode.Return);
        Assert.False(drivers.IsSwitching);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<DriverInfoPage>() is { Title.Value.Length: > 0 }));
        m_game.Frames(60);
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => CharactersManager.GetCharacterState(Characters.Zephro).Rank.Level == 1));

        GlimletsSubPage powerUps = Open<GlimletsSubPage>(MenuPageIdentifier.garage_page, new DynamicGaragePageLoadParameters { PageEntry = DynamicPageEntry.Glimlets });
        var cards = new List<ViewGlimletState>();
        powerUps.GetComponentsInChildren(includeInactive: false, cards);
        QXSelectableController.Instance!.SelectThis(cards.Find(card => card.Glimlet == Glimlet.ProjectileRocket)!.Button);
        m_game.Frames(20);
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<UpgradeGlimletDialog>() is { CanUpgrade.Value: true }));
        m_game.Press(KeyCode.Return, times: 5);
        Assert.True(Scenes.FindComponent<UpgradeGlimletDialog>()!.CanUpgrade);
        m_game.Frames(60);
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => GlimletManager.GetGlimletState(Glimlet.ProjectileRocket).Glimlet.Level == 2));
    }

    [Fact]
    public void A_team_that_the_server_refuses_is_the_old_one_again()
    {
        CharactersManager drivers = CharactersManager.Instance!;
        Characters before = drivers.GetCurrentCharacter();
        CharacterSelectSubPage page = Open<CharacterSelectSubPage>(MenuPageIdentifier.garage_page, null);
        m_game.Server.Faults.Add("/CardsSetCharacterLoadouts", Fault.Refused, times: 1);
        OnlineGame.BearFailures();
        var cards = new List<ViewCharacterState>();
        page.GetComponentsInChildren(includeInactive: false, cards);
        cards.RemoveAll(card => card.Button == null);
        cards.First(card => card.Character == Characters.Gruntar).Button.OnClick.Invoke();
        page.Action_StartSwitching();
        cards.Last(card => card.Character == before).Button.OnClick.Invoke();
        page.Action_Swap();
        Assert.Equal(Characters.Gruntar, drivers.GetCurrentCharacter());

        // the answer finds the player among the power-ups, where no driver has to appear
        Scenes.FindComponent<DynamicPageLoad>()!.Action_ChangePart(DynamicPageEntry.Glimlets);
        Assert.True(m_game.RunUntil(() => drivers.GetCurrentCharacter() == before));
        Assert.Equal(default, Scenes.FindComponent<GarageStage>()!.Karts.CharacterID);
    }

    [Fact]
    public void Who_leaves_can_be_said_first_and_two_of_a_team_or_set_change_places()
    {
        CharactersManager drivers = CharactersManager.Instance!;
        CharacterSelectSubPage page = Open<CharacterSelectSubPage>(MenuPageIdentifier.garage_page, null);
        Characters[] team = drivers.GetCharactersInActiveLoadout();
        Replace(team[1], Characters.Gruntar);
        Assert.Equal([team[0], Characters.Gruntar, team[2]], drivers.GetCharactersInActiveLoadout());
        Replace(team[0], team[2]);
        Assert.Equal([team[2], Characters.Gruntar, team[0]], drivers.GetCharactersInActiveLoadout());

        Scenes.FindComponent<DynamicPageLoad>()!.Action_ChangePart(DynamicPageEntry.Glimlets);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<GlimletsSubPage>() is { IsActiveAndEnabled: true }));
        GlimletsSubPage powerUps = Scenes.FindComponent<GlimletsSubPage>()!;
        Glimlet[] set = GlimletManager.Instance!.GetGlimletsInActiveLoadout();
        Cards<ViewGlimletState>(powerUps).First(card => card.Glimlet == set[0]).Button.OnClick.Invoke();
        powerUps.Action_StartSwitching();
        GlimletSwapOverlay? places = null;
        Assert.True(m_game.RunUntil(() => (places = Scenes.FindComponent<GlimletSwapOverlay>()) is { CanSwap.Value: true }));
        places!.Action_Choose(2);
        places.Action_Swap();
        Assert.Equal([set[2], set[1], set[0]], GlimletManager.Instance.GetGlimletsInActiveLoadout());

        void Replace(Characters leaving, Characters joining)
        {
            Cards<ViewCharacterState>(page).Last(card => card.Character == leaving).Action_StartSwitching();
            Cards<ViewCharacterState>(page).First(card => card.Character == joining && card.Button != null).Button.OnClick.Invoke();
            page.Action_SwitchIn();
        }

        static List<T> Cards<T>(Component page) where T : Component
        {
            var cards = new List<T>();
            page.GetComponentsInChildren(includeInactive: false, cards);
            return cards;
        }
    }

    [Fact]
    public void A_next_level_whose_answer_was_lost_is_celebrated_all_the_same()
    {
        m_game.Change(state =>
        {
            state.Cards(Glimlet.ProjectileRocket).Amount = 5;
            state.Resource(Tarvo.Enums.Resources.SoftCurrencyA).Amount = 1000;
        });
        OnlineGame.BearFailures();
        m_game.Server.Faults.Add("/CardsUpgradeCard", Fault.Garbled, times: 1);
        Open<UpgradeGlimletDialog>(MenuPageIdentifier.glimlet_info_page, new UpgradeGlimletDialogParameters(Glimlet.ProjectileRocket)).Action_Upgrade();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<UpgradeGlimletCompleteOverlay>() is { IsFeast.Value: true }));
        Assert.Equal(2, GlimletManager.GetGlimletState(Glimlet.ProjectileRocket).Glimlet.Level);
    }

    [Fact]
    public void Kart_power_up_and_rank_stay_as_they_were_when_the_server_cannot_be_asked()
    {
        m_game.Change(state =>
        {
            state.Cards(Glimlet.ProjectileRocket).Amount = 5;
            state.Resource(Tarvo.Enums.Resources.SoftCurrencyA).Amount = 1000;
            state.Character(Characters.Zephro).Rank!.Xp = 45;
            state.Cards(CarPart.ZephroFrontSpd).Level = 1;
        });
        OnlineGame.BearFailures();
        foreach (string call in new[] { "/CardsSelectCharacterCarParts", "/CardsUpgradeCard", "/CharacterRankUp" })
        {
            m_game.Server.Faults.Add(call, Fault.Refused, times: 1);
        }
        CarPartsSelectPage kart = Open<CarPartsSelectPage>(MenuPageIdentifier.car_parts, new CarPartsSelectParameters(Characters.Zephro));
        var parts = new List<ViewSlotCarPart>();
        kart.GetComponentsInChildren(includeInactive: false, parts);
        ViewSlotCarPart worn = parts.Find(part => part.Equipped)!, wanted = parts.Find(part => part.Part == CarPart.ZephroFrontSpd)!;
        wanted.Action_Navigate();
        kart.Action_Save();
        Assert.True(wanted.Equipped);
        Assert.True(m_game.RunUntil(() => worn.Equipped));

        UpgradeGlimletDialog powerUp = Open<UpgradeGlimletDialog>(MenuPageIdentifier.glimlet_info_page, new UpgradeGlimletDialogParameters(Glimlet.ProjectileRocket));
        powerUp.Action_Upgrade();
        Assert.False(powerUp.CanUpgrade);
        Assert.True(m_game.RunUntil(() => powerUp.CanUpgrade));
        Assert.False(OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.power_up_upgrade));
        Assert.Equal(1, GlimletManager.GetGlimletState(Glimlet.ProjectileRocket).Glimlet.Level);

        DriverInfoPage driver = Open<DriverInfoPage>(MenuPageIdentifier.team_info, new DriverInfoPageParameters(Characters.Zephro));
        driver.Action_TakeRank();
        Assert.True(m_game.RunUntil(() => !CharactersManager.Instance!.CharacterUpgradeInProgress && MenuSystem.Instance.CurrentState == PageStackSystem<MenuPage>.State.Open && driver.IsActiveAndEnabled));
        Assert.Equal(0, CharactersManager.GetCharacterState(Characters.Zephro).Rank.Level);
    }

    [Fact]
    public void A_driver_in_the_garage_has_the_new_part_of_its_kart_as_soon_as_a_slow_server_confirms_it()
    {
        m_game.Change(state => state.Cards(CarPart.ZephroFrontSpd).Level = 1);
        m_game.Server.Faults.Add("/CardsSelectCharacterCarParts", Fault.Late(2), times: 1);
        CharacterSelectSubPage drivers = Open<CharacterSelectSubPage>(MenuPageIdentifier.garage_page, null);
        int before = Speed();
        CarPartsSelectPage kart = Open<CarPartsSelectPage>(MenuPageIdentifier.car_parts, new CarPartsSelectParameters(Characters.Zephro));
        var parts = new List<ViewSlotCarPart>();
        kart.GetComponentsInChildren(includeInactive: false, parts);
        parts.Find(part => part.Part == CarPart.ZephroFrontSpd)!.Action_Navigate();
        kart.Action_Save();
        kart.ParentPage.Close();
        Assert.True(m_game.RunUntil(() => drivers.IsActiveAndEnabled));
        Assert.Equal(before, Speed());
        Assert.True(m_game.RunUntil(() => Speed() == before + 1));

        int Speed()
        {
            var figures = new List<TuneUpCardView>();
            drivers.GetComponentsInChildren(includeInactive: false, figures);
            return figures[0].BoostedCombinedValue;
        }
    }

    [Fact]
    public void A_new_kart_part_is_announced_until_the_player_has_tried_it_on()
    {
        m_game.Change(state => state.ClientNotifications =
        [
            new PlayerClientNotification { ClientNotificationCategory = ClientNotificationCategory.NewCarParts, Payload = (int)CarPart.ZephroRearSpd },
            new PlayerClientNotification { ClientNotificationCategory = ClientNotificationCategory.NewCarParts, Payload = (int)CarPart.KestraFrontSpd },
        ]);
        CarPartsSelectPage page = Open<CarPartsSelectPage>(MenuPageIdentifier.car_parts, new CarPartsSelectParameters(Characters.Zephro));
        var lists = new List<ViewSlotList>();
        page.GetComponentsInChildren(includeInactive: true, lists);
        Assert.Equal([false, true, false], lists.Select(list => list.UnreadNotifications.Value));
        Assert.Equal("New kart parts", page.SubtitleText.Value);

        lists[1].Action_Select();
        var parts = new List<ViewSlotCarPart>();
        page.GetComponentsInChildren(includeInactive: false, parts);
        parts.Find(part => part.Part == CarPart.ZephroRearSpd)!.Action_Navigate();
        Assert.DoesNotContain(lists, list => list.UnreadNotifications.Value);
        Assert.Equal("Kart parts", page.SubtitleText.Value);
        Assert.True(m_game.RunUntil(() => OnlineGame.Player.ClientNotifications.Count == 1));
    }

    [Fact]
    public void A_power_up_that_the_player_has_not_won_says_so_and_shows_its_details_without_a_price()
    {
        GlimletsSubPage page = Open<GlimletsSubPage>(MenuPageIdentifier.garage_page, new DynamicGaragePageLoadParameters { PageEntry = DynamicPageEntry.Glimlets });
        var cards = new List<ViewGlimletState>();
        page.GetComponentsInChildren(includeInactive: false, cards);
        ViewGlimletState locked = cards.Find(card => !card.Unlocked)!;
        locked.Action_StartingSwitching();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ViewGeneralFeedbackMessage>()?.Message.Value == "This power-up is still locked."));

        locked.Action_ShowDetailDialog();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<UpgradeGlimletDialog>() is { } details && details.GlimletName.Value.Length > 0));
        UpgradeGlimletDialog shown = Scenes.FindComponent<UpgradeGlimletDialog>()!;
        Assert.Equal((false, false, 1), (shown.CanUpgrade.Value, shown.HasCost.Value, Growth<UpgradeGlimletDialog>().NextLevel.Value));
    }

    /// <summary>The list and the player's own set do so; how far the player has come says nothing about rivals.</summary>
    [Fact]
    public void The_ground_of_a_power_up_tells_that_its_next_level_waits()
    {
        m_game.Change(state => state.Cards(Glimlet.ProjectileRocket).Amount = 5);
        GlimletsSubPage page = Open<GlimletsSubPage>(MenuPageIdentifier.garage_page, new DynamicGaragePageLoadParameters { PageEntry = DynamicPageEntry.Glimlets });
        Assert.Equal([true, true], Tell());
        page.Action_SwitchLoadout();
        Assert.Equal([true, false], Tell());

        IEnumerable<bool> Tell()
        {
            var cards = new List<ViewGlimletState>();
            page.GetComponentsInChildren(includeInactive: false, cards);
            return cards.FindAll(card => card.Glimlet == Glimlet.ProjectileRocket && card.Button != null).Select(card => card.GetComponent<ViewGlimletCard>()!.PanelColorForRarity.Value != card.PanelColour.Value);
        }
    }

    /// <summary>They only race in practice, which lends what is not won.</summary>
    [Fact]
    public void The_third_team_and_set_take_everybody_and_leave_the_own_ones_in_use()
    {
        CharacterSelectSubPage drivers = Open<CharacterSelectSubPage>(MenuPageIdentifier.garage_page, null);
        Join<ViewCharacterState, Characters>(drivers, Characters.Zarnox);
        Assert.True(m_game.RunUntil(() => Kept().CharacterLoadouts![2]!.CharacterSlots![0]!.Character == Characters.Zarnox));

        Scenes.FindComponent<DynamicPageLoad>()!.Action_ChangePart(DynamicPageEntry.Glimlets);
        Join<ViewGlimletState, Glimlet>(Scenes.FindComponent<GlimletsSubPage>()!, Glimlet.ProjectileQuake);
        Assert.True(m_game.RunUntil(() => Kept().GlimletLoadouts![2]!.GlimletSlots![0]!.Glimlet == Glimlet.ProjectileQuake));
        Assert.Equal((Characters.Zephro, GlimletLoadout.Loadout1), (CharactersManager.Instance!.GetCurrentCharacter(), Kept().ActiveGlimletLoadout));

        PlayerState Kept() => m_game.Server.Accounts.All.Single().State;

        void Join<TCard, T>(GarageSubPage<TCard, T> page, T item) where TCard : ViewBase, IRosterCard<TCard, T> where T : struct, Enum
        {
            var cards = new List<TCard>();
            page.GetComponentsInChildren(includeInactive: false, cards);
            QXSelectableController.Instance!.SelectThis(cards.Find(card => Equals(card.Item, item))!.Button);
            m_game.Frames(20);
            Assert.False(page.CanOnlySwitch);
            page.Action_SwitchLoadout();
            page.Action_SwitchLoadout();
            m_game.Press(KeyCode.R);
            m_game.Frames(60);
            m_game.Press(KeyCode.Return);
        }
    }

    /// <param name="tried">Whose kart tries a part on.</param>
    /// <param name="part">Neither this one nor its driver need be won.</param>
    /// <param name="lent">Who is still to be won, and races in practice.</param>
    /// <param name="lentPart">On that one's kart.</param>
    /// <param name="ownPart">Which the kart has otherwise.</param>
    [Theory]
    [InlineData(Characters.Zephro, CarPart.ZephroFrontSpdGold, Characters.Zarnox, CarPart.ZarnoxFrontSpdGold, CarPart.ZarnoxFrontPwr)]
    [InlineData(Characters.PopstarLirra, CarPart.LirraFrontNeu, Characters.PopstarLirra, CarPart.LirraFrontNeu, CarPart.LirraFrontSpd)]
    public void Practice_lends_who_and_what_is_still_to_be_won(Characters tried, CarPart part, Characters lent, CarPart lentPart, CarPart ownPart)
    {
        CarPartsSelectPage kart = Open<CarPartsSelectPage>(MenuPageIdentifier.car_parts, new CarPartsSelectParameters(tried));
        var parts = new List<ViewSlotCarPart>();
        kart.GetComponentsInChildren(includeInactive: false, parts);
        parts.Find(card => card.Part == part)!.Action_Navigate();
        Assert.Equal((false, false), (kart.CanWear.Value, kart.CanSave));

        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.lobby_setup);
        Assert.True(m_game.RunUntil(() => PracticeLoan.IsOpen));
        CharactersManager drivers = CharactersManager.Instance!;
        Characters own = drivers.GetCurrentCharacter();
        drivers.SwitchCharacterCache(CharactersManager.PlayerLoadout, own, lent);
        drivers.UpdateCharacterLoadouts();
        CarPartsManager.SetSelectedCarParts(lent, new Dictionary<CarPartType, CarPart> { [CarPartType.Front] = lentPart });
        PracticeRace.Start("dunmere_track_Easy_exported");
        Assert.True(m_game.RunUntil(() => RaceCharactersManager.Instance?.Player.OrNull()?.CharacterID == lent));
        Assert.Equal(lentPart, RaceRunner.Racers.Player!.SessionPlayer!.CarParts.Parts[CarPartType.Front]);

        Assert.Equal(own, m_game.Server.Accounts.All.Single().State.CharacterLoadouts![0]!.CharacterSlots![0]!.Character);
        PracticeLoan.Close();
        Assert.Equal((own, ownPart), (drivers.GetCurrentCharacter(), CharactersManager.GetCharacterState(lent).CarParts[CarPartType.Front]));
    }

    private static GlimletGrowth Growth<T>() where T : Component => Scenes.FindComponent<T>()!.GetComponentInChildren<GlimletGrowth>()!;

    private T Open<T>(MenuPageIdentifier page, GuiPageParameters? parameters) where T : Component
    {
        MenuSystem.Instance.MoveToPage(page, parameters);
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentState == PageStackSystem<MenuPage>.State.Open && Scenes.FindComponent<T>() != null));
        return Scenes.FindComponent<T>()!;
    }
}
