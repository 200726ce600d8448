using System.Reflection;
using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Screens.App;
using Corvane.Screens.Garage;
using Corvane.Screens.Home;
using Corvane.Screens.Quests;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What the home page shows, and what stays of it elsewhere.</summary>
public sealed class HomeTests : IDisposable
{
    private readonly InputRig m_game = new(menus: true);

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Coins_and_prisms_are_shown_only_where_a_page_wants_them()
    {
        m_game.Frames(60);
        QXSlideAnimator counters = Scenes.FindComponent<PlayerMainStatsBar>()!.GetComponentInChildren<QXSlideAnimator>()!;
        Assert.Equal(QXSlideAnimator.SlideState.SlidOn, counters.CurrentState);
        Selectable coins = counters.GetComponentInChildren<QXTooltipTrigger>()!;
        Assert.True(coins.IsInteractable);

        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        m_game.Frames(120);
        Assert.Equal((false, QXSlideAnimator.SlideState.SlidOff), (PlayerStatsBarActivator.IsWanted, counters.CurrentState));
        Assert.False(coins.IsInteractable);                                 // or Return in a race would explain what a coin is

        MenuSystem.Instance.CurrentPage!.Close();
        m_game.Frames(120);
        Assert.Equal(QXSlideAnimator.SlideState.SlidOn, counters.CurrentState);
    }

    /// <summary>The way back from the profile lies where the name was, and the name where the way back was.</summary>
    [Fact]
    public void Who_clicks_twice_on_his_name_is_in_the_profile_and_who_clicks_twice_on_the_way_back_is_at_home()
    {
        m_game.Frames(120);
        Vector2 name = ((RectTransform)Scenes.FindComponent<HomePlayerView>()!.GetComponentInChildren<QXButton>()!.Transform).ScreenRect.Min + new Vector2(10, 30);
        foreach (bool isOpen in new[] { true, false, true })
        {
            Click(name, frames: 18);
            Click(name, frames: 60);
            Assert.Equal(isOpen, OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.player_profile));
        }

        // keys leave at once
        Click(name, frames: 60);
        Click(name, frames: 12);
        DeviceInput.Key(KeyCode.Escape, true);
        m_game.Frames(2);
        Assert.False(OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.player_profile));

        void Click(Vector2 place, int frames)
        {
            DeviceInput.MouseButton(1, true, place);
            m_game.Frames(2);
            DeviceInput.MouseButton(1, false, place);
            m_game.Frames(frames);
        }
    }

    [Theory]
    [InlineData(6, 800, MenuPageIdentifier.garage_page)]
    [InlineData(60, 800, MenuPageIdentifier.home_page)]
    [InlineData(60, 1200, MenuPageIdentifier.garage_page)]
    public void The_page_beside_home_stays_after_a_quick_swipe_or_when_most_of_it_was_pulled_into_the_picture(int frames, int end, MenuPageIdentifier page)
    {
        m_game.Frames(120);
        Pull(500, end, frames);
        Assert.Equal(((int)page, true), (MenuSystem.Instance.CurrentPageID, MenuSystem.Instance.CurrentPage!.IsUsable));
    }

    [Fact]
    public void The_garage_is_pulled_away_over_its_list_and_is_as_it_was_after_too_short_a_pull()
    {
        m_game.Frames(120);
        Pull(500, 800, frames: 6);
        Scenes.FindComponent<DynamicPageLoad>()!.Action_ChangePart(DynamicPageEntry.Glimlets);
        m_game.Frames(60);
        Pull(500, 250, frames: 60);
        Assert.Equal((int)MenuPageIdentifier.garage_page, MenuSystem.Instance.CurrentPageID);
        Assert.True(Scenes.FindComponent<GlimletsSubPage>() is { IsActiveAndEnabled: true });
        Pull(500, 250, frames: 6);
        Assert.Equal((int)MenuPageIdentifier.home_page, MenuSystem.Instance.CurrentPageID);
        Assert.Null(GuiPageRegistry.Instance.GetGuiPageIfLoaded((int)MenuPageIdentifier.garage_page));
    }

    [Fact]
    public void Who_pulls_back_a_page_that_has_led_on_meanwhile_stays_where_it_has_led()
    {
        m_game.Frames(120);
        Pull(500, 620, frames: 60, whileHeld: () => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.lobby_setup));
        Assert.Equal(((int)MenuPageIdentifier.lobby_setup, true), (MenuSystem.Instance.CurrentPageID, MenuSystem.Instance.CurrentPage!.IsUsable));
    }

    [Fact]
    public void The_kart_at_home_leads_to_its_own_parts_and_back()
    {
        m_game.Frames(120);
        var buttons = new List<QXButton>();
        Scenes.FindComponent<HomeRunSubPage>()!.GetComponentsInChildren(includeInactive: false, buttons);
        buttons.Find(static button => button.GetComponentInChildren<Text>() is { Content: "Kart" })!.Press();
        m_game.Frames(120);
        Assert.Equal($"Kart of {CharacterDefinition.Get(CharactersManager.Instance!.GetCurrentCharacter())!.Name}", Scenes.FindComponent<CarPartsSelectPage>()!.Title.Value);
        m_game.Press(KeyCode.Escape);
        m_game.Frames(120);
        Assert.Equal((int)MenuPageIdentifier.home_page, MenuSystem.Instance.CurrentPageID);
    }

    [Fact]
    public void Without_a_server_the_quests_say_why_there_are_none()
    {
        m_game.Frames(120);
        ActiveQuestsAndEventsWidget quests = Scenes.FindComponent<ActiveQuestsAndEventsWidget>()!;
        Assert.Equal(QuestAndEventState.DisabledOffline, quests.CurrentState.Value);
        quests.GetComponentInChildren<QXButton>()!.Press();
        m_game.Frames(10);
        Assert.Equal(("Quests and events need a connection", false), (Scenes.FindComponent<ViewGeneralFeedbackMessage>()!.Message.Value, Scenes.FindComponent<QuestsWidget>()!.IsOpen.Value));
    }

    [Fact]
    public void The_key_for_details_opens_and_closes_the_tip_of_the_level_which_names_both_rarities_of_a_better_place()
    {
        ClientDataApi.GlimletSlotRarityLookup place = DataManager.GameDefinitions!.GlimletSlotRarity![0]!;
        ClientDataApi.GlimletSlotRarityData?[]? before = place.RarityData;
        try
        {
            place.RarityData = [new() { PlayerLevel = 1, Rarity = Rarities.Rare }, new() { PlayerLevel = 2, Rarity = Rarities.SuperRare }];
            GameDefinitionsLoader.Load(DataManager.GameDefinitions);
            m_game.Frames(120);
            m_game.Press(KeyCode.I);
            Assert.Null(Scenes.FindComponent<ToolTipViewController>());     // the race button has none

            Scenes.FindComponent<XpTooltipTrigger>()!.Action_Select();
            m_game.Press(KeyCode.I);
            m_game.Frames(60);
            Assert.EndsWith("“Rare” becomes “Super rare”.", Scenes.FindComponent<ToolTipViewController>()!.MessageString.Value);
            m_game.Press(KeyCode.I);
            m_game.Frames(60);
            Assert.Null(Scenes.FindComponent<ToolTipViewController>());
        }
        finally
        {
            place.RarityData = before;
            GameDefinitionsLoader.Load(DataManager.GameDefinitions);
        }
    }

    [Theory]
    [InlineData(2, 5.5f, 10, 3, 3, false)]
    [InlineData(2, 2.5f, 10, 0, 0, false)]
    [InlineData(8, 12, 10, 1, 1, true)]
    [InlineData(0, 400, 500, 5, 10, false)]
    public void A_bar_in_a_toast_ticks_with_its_number_and_never_rattles(float before, float after, int requirement, int fewestTicks, int mostTicks, bool isReached)
    {
        m_game.Frames(120);
        FeedbackMessageDispatcher.GenerateProgressFeedbackMessage(new ProgressFeedbackMessage(FeedbackMessageTypes.QuestProgress) { Before = before, After = after, Requirement = requirement });
        List<string> heard = InterfaceSounds.During(120, m_game.Frames);
        Assert.InRange(heard.Count(sound => sound == "count_up"), fewestTicks, mostTicks);
        Assert.Equal(("toast", isReached), (heard[0], heard[^1] == "reward"));
    }

    [Fact]
    public void A_toast_goes_on_into_the_next_goal_and_leaves_time_to_read_both()
    {
        m_game.Frames(120);
        FeedbackMessageDispatcher.GenerateProgressFeedbackMessage(new ProgressFeedbackMessage(FeedbackMessageTypes.ProgressionRewardProgress)
        {
            Title = "Won",
            Before = 9,
            After = 12,
            Requirement = 10,
            Next = new ProgressFeedbackMessage(FeedbackMessageTypes.ProgressionRewardProgress) { Title = "Next", Before = 10, After = 12, Requirement = 25 },
        });
        Assert.Equal(("Won 10/10", "Next 12/25"), (Read(seconds: 1.8f), Read(seconds: 2)));

        string Read(float seconds)
        {
            m_game.Frames((int)(60 * seconds));
            ViewProgressFeedbackMessage toast = Scenes.FindComponent<ViewProgressFeedbackMessage>()!;
            return $"{toast.Title.Value} {toast.ProgressString.Value}";
        }
    }

    /// <summary>The login comes behind the player, who is at home already.</summary>
    [Fact]
    public void A_kart_stands_at_home_also_if_new_definitions_come_while_it_loads()
    {
        m_game.Frames(60);
        CarPartPreviewLoader loader = Scenes.FindComponent<CarPartPreviewLoader>()!;
        loader.Unload();
        typeof(CarPartPreviewLoader).GetField("m_loadBatchDelayThreshold", BindingFlags.NonPublic | BindingFlags.Instance)!.SetValue(loader, 0f);
        loader.SetUp(Characters.Borlan, null);
        Assert.True(loader.IsLoading);
        for (int frame = 0; loader.IsLoading && frame < 600; frame++)
        {
            GameDefinitionsLoader.Load(DataManager.GameDefinitions!);
            m_game.Frames(1);
        }
        Assert.NotNull(loader.LoadedData.CarPartTemplateLookup);
    }

    /// <summary>Pulls at the page with the mouse, a hundred pixels at once and the rest after so many frames.</summary>
    private void Pull(float from, float to, int frames, Action? whileHeld = null)
    {
        DeviceInput.MouseButton(1, true, new Vector2(from, 470));
        m_game.Frames(2);
        DeviceInput.MoveMouse(new Vector2(from + (Math.Sign(to - from) * 100), 470));
        m_game.Frames(frames);
        whileHeld?.Invoke();
        DeviceInput.MoveMouse(new Vector2(to, 470));
        m_game.Frames(whileHeld is null ? 1 : 60);
        DeviceInput.MouseButton(1, false, new Vector2(to, 470));
        m_game.Frames(90);
    }
}
