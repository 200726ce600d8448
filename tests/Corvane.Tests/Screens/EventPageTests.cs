using System.Globalization;
using Corvane.Backend;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Meta.LiveEvents;
using Corvane.Screens.Events;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Protocol.Generator;
using Server.Accounts;
using Server.Faults;
using Server.Game;
using Server.Rules;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Tests;

/// <summary>The page of events with the real server: two events at once, an end while one looks, and rewards that are hard to get.</summary>
public sealed class EventPageTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.Start();
    private readonly List<string> m_told = [];

    /// <summary>Everybody's rings for four days, and beside them gates for three.</summary>
    public EventPageTests()
    {
        EventRun[] runs = [.. m_game.Server.Game.Online.Calendar.Runs.Take(2).Select(run => run with { AfterHours = 0 })];
        m_game.Server.Calendar = new EventCalendar(DateTimeOffset.FromUnixTimeMilliseconds(m_game.Server.Clock.Now).AddHours(-1), 24 * 365, runs);
        Assert.True(m_game.Connect());
        OverlaySystem.Instance.OnGUIPageOpened += page => m_told.Add(page.SceneName);
        m_game.Change(state => state.Resource(Resource.Level).Amount = 3);
        m_game.ChangeSilently(state => state.Chests = []);
        ComeHome();
    }

    private static CardShelf Shelf => Scenes.FindComponent<CardShelf>()!;

    private static ViewEventInstance Chosen => Shelf.Chosen!.GetComponent<ViewEventInstance>()!;

    private static bool IsCovered => !DialogSystem.Instance.Empty || OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.event_info) || OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.community_challenge_info);

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void New_events_announce_themselves_one_after_the_other_and_each_once()
    {
        m_game.Frames(600);
        Assert.Equal(["s_overlay_community_challenge_info", "s_overlay_event_info"], m_told.Where(page => page.EndsWith("_info", StringComparison.Ordinal)).Order());
    }

    [Theory]
    [InlineData("pre start during end", 0, 13, 40, 40)]
    [InlineData("start end", 53, 40)]                                       // whoever comes late has not been told yet what it is
    public void An_event_tells_of_itself_before_it_at_its_start_after_half_of_its_time_and_at_its_end_each_time_with_a_picture_of_its_own(string expected, params int[] looks)
    {
        m_game.Server.Calendar = new EventCalendar(DateTimeOffset.FromUnixTimeMilliseconds(m_game.Server.Clock.Now), 24 * 365, [new EventRun((Events)Hashes.OfMember("LostCogsWeekend"), AfterHours: 12)]);
        m_game.Change(static _ => { });
        List<string> seen = [];
        foreach (int hours in looks)
        {
            Pass(TimeSpan.FromHours(hours));
            Assert.True(m_game.RunUntil(static () => Scenes.FindComponent<EventDetailsDialog>() is { ParentPage.CurrentState: GuiPage.State.Showing }), string.Join(' ', seen));
            ViewEventInstance shown = Scenes.FindComponent<EventDetailsDialog>()!.GetComponent<ViewEventInstance>()!;
            seen.Add($"{shown.AnnouncementSprite.Value?.Name} {shown.EventDescription.Value.Length > 0}");
            m_game.Press(KeyCode.Return);                                   // puts it away, and begins nothing
            m_game.Frames(30);
            Assert.False(OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking));
            Uncover();
        }
        Assert.Equal(expected.Split(' ').Select(static moment => $"lost_cogs_{moment} True"), seen);
    }

    [Theory]
    [InlineData(Languages.German)]
    [InlineData(Languages.Arabic)]
    public void News_of_an_event_stand_at_home_beside_the_button_that_leads_to_it_and_cover_no_other(Languages language)
    {
        CultureInfo culture = CultureInfo.CurrentCulture;
        try
        {
            Language.OverrideLanguage(language);
            Uncover();
            EventManager.Instance!.ClearEventNotifications();
            m_game.Frames(120);
            m_game.Server.Calendar = new EventCalendar(DateTimeOffset.FromUnixTimeMilliseconds(m_game.Server.Clock.Now), 24 * 365, [new EventRun((Events)Hashes.OfMember("SpeedGateWeekend"), AfterHours: 12)]);
            m_game.Change(static _ => { });
            Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ToolTipViewController>() is not null));
            m_game.Frames(30);
            Rect news = RectOf(Scenes.FindComponent<ToolTipViewController>()!), events = RectOf(Scenes.FindComponent<ViewEventNotification>()!);
            Assert.InRange(Math.Abs(news.Centre.X - events.Centre.X) - ((news.Width + events.Width) / 2), 0, 30);
            List<QXButton> buttons = [];
            Scenes.FindComponents(includeInactive: false, buttons);
            Assert.DoesNotContain(buttons, button => RectOf(button).Overlaps(news));
        }
        finally
        {
            CultureInfo.CurrentCulture = culture;
        }

        static Rect RectOf(Component element) => ((RectTransform)element.Transform).ScreenRect;
    }

    [Fact]
    public void What_an_event_brings_takes_the_place_of_the_cards_until_the_player_goes_back()
    {
        OpenPage();
        EventsPage page = Scenes.FindComponent<EventsPage>()!;
        page.Action_ToggleRewardDetails();
        m_game.Frames(90);
        Assert.Null(Scenes.FindComponent<CardShelf>());
        Assert.NotNull(Scenes.FindComponent<ViewEventRewardsInfo>());
        m_game.Press(KeyCode.Escape);
        m_game.Frames(60);
        Assert.Equal((int)MenuPageIdentifier.events_page, MenuSystem.Instance.CurrentPageID);
        Assert.Equal(2, Shelf.Cards.Count);
    }

    [Fact]
    public void Keys_lead_from_event_to_event_and_one_ends_while_the_player_looks_at_it()
    {
        OpenPage();
        Assert.Equal(2, Shelf.Cards.Count);
        string first = Chosen.EventName;
        KeyCode onwards = Shelf.Cards[0].IsChosen ? KeyCode.RightArrow : KeyCode.LeftArrow;
        m_game.Press(onwards);                                              // from the mouse to the keys
        if (Chosen.EventName == first)
        {
            m_game.Press(onwards);
        }
        Assert.NotEqual(first, Chosen.EventName);
        m_game.Frames(40);
        m_game.Press(KeyCode.Return, times: 2);
        Assert.True(m_game.RunUntil(() => IsCovered));
        Uncover();
        Assert.Equal("s_menu_events_page", MenuSystem.Instance.CurrentPage!.SceneName);

        Shelf.Choose(Shelf.Cards.First(static card => card.GetComponent<ViewCommunityEventInstance>()!.IsShared == false));
        string ending = Chosen.EventName;
        Chosen.Action_ShowInformation();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<EventDetailsDialog>() is { HasChoice.Value: true }));
        Pass(TimeSpan.FromHours(72));
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<EventDetailsDialog>() is { HasChoice.Value: false }), "it leads to a race for an event that is over");
        Uncover();
        Assert.True(m_game.RunUntil(() => Shelf.Cards.Any(static card => card.GetComponent<ViewEventInstance>()!.TrackedEventInstance!.State == EventInstanceStates.Finished)));
        Pass(TimeSpan.FromHours(49));
        Assert.True(m_game.RunUntil(() => Shelf.Cards.Count == 1));
        Assert.NotEqual(ending, Chosen.EventName);
    }

    [Theory]
    [InlineData("Refused")]
    [InlineData("Cut")]
    [InlineData("Late")]
    public void A_reward_that_comes_late_or_not_at_all_keeps_nobody_waiting_and_is_paid_once(string fault)
    {
        OnlineGame.BearFailures();
        m_game.Change(_ => EventRules.Count(new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!), statistic => statistic == "Collected.Rings" ? 160 : 0));
        int coins = OnlineGame.Player.GetResourceAmount(Resource.SoftCurrencyA);
        OpenPage();
        Assert.Equal(1, Chosen.NumberOfRewardsToClaim);
        m_game.Server.Faults.Add("/EventRewardClaim", fault == "Late" ? Fault.Late(2) : Fault.Parse(fault));
        for (int tries = 0; tries < 3 && Chosen.TrackedEventInstance!.HasRewardToClaim(); tries++)
        {
            Collect();
            m_game.Change(_ => { });
        }
        Assert.Equal((coins + 100, false), (OnlineGame.Player.GetResourceAmount(Resource.SoftCurrencyA), Chosen.TrackedEventInstance!.HasRewardToClaim()));
    }

    [Fact]
    public void Whoever_has_collected_a_reward_finds_the_next_one_in_the_middle()
    {
        m_game.Change(_ => EventRules.Count(new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!), static statistic => statistic == "Collected.Rings" ? 160 : 20));
        OpenPage();
        EventInstance first = Chosen.TrackedEventInstance!;
        Collect();
        Assert.NotEqual(first, Chosen.TrackedEventInstance);
        Assert.Equal((false, true), (first.HasRewardToClaim(), Chosen.TrackedEventInstance!.HasRewardToClaim()));
    }

    [Fact]
    public void An_event_with_a_price_is_entered_from_its_card_and_tells_once_of_the_driver_that_it_brings()
    {
        Segments[] groups = [Segments.TierGroupHigh, Segments.TierGroupLow];
        Events type = m_game.Server.Game.Online.Calendar.Runs[0].Event;
        m_game.Change(state => (state.Resource(Resource.SoftCurrencyA).Amount, state.Events) = (90, []));
        Rule(m_game.Server.Game.Definitions);
        Rule(DataManager.GameDefinitions!);
        GameDefinitionsLoader.Load(DataManager.GameDefinitions!);
        m_game.Server.Calendar = new EventCalendar(DateTimeOffset.FromUnixTimeMilliseconds(m_game.Server.Clock.Now).AddHours(-3), 24 * 365, [new EventRun(type, AfterHours: 0)]);
        m_game.Change(static _ => { });
        Assert.True(m_game.RunUntil(static () => EventManager.Instance!.GetEventInstances() is [{ IsPayToEnrol: true }]));
        OpenPage();
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.character_reward_alert)));
        Uncover();

        // what is for newcomers
        Assert.Equal(25, Chosen.TrackedEventInstance!.Target);
        for (int press = 0; press < 2; press++)
        {
            Scenes.FindComponent<EventsPage>()!.Action_Go();
            m_game.Frames(40);
        }
        Assert.Equal("50", Scenes.FindComponent<EventEntryDialog>()!.SceneObject.Scene.Roots[0].GetComponentInChildren<Screens.Rewards.ResourceView>()!.ResourceAmountString);
        m_game.Press(KeyCode.Return, times: 2);
        Assert.True(m_game.RunUntil(() => Chosen.TrackedEventInstance.IsEnrolledOnServer));
        m_game.Frames(60);
        Assert.Equal((40, false, 25), (OnlineGame.Player.GetResourceAmount(Resource.SoftCurrencyA), IsCovered, Chosen.TrackedEventInstance.Target));

        // only the steps of the player's own group pay
        m_game.Change(_ => EventRules.Count(new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!), static _ => 160));
        Assert.Equal(Chosen.TrackedEventInstance.ProgressRewardSchedule.Count(static step => step.Requirement <= 160), Chosen.TrackedEventInstance.GetRewardNumberToClaim());

        void Rule(ClientDataApi.GameDefinitions definitions)
        {
            ClientDataApi.EventDefinition one = Array.Find(definitions.Events!, one => one!.Event == type)!;
            one.EventCondition = new ClientDataApi.EventConditionDefinition { EnrolmentCost = new ClientDataApi.StoreBundleCost { Type = Resource.SoftCurrencyA, Amount = 50 } };
            one.Segments = groups;
            one.EventEffects =
            [
                new ClientDataApi.EventEffect { EventEffectType = EventEffectTypes.Progress, RewardSchedule = 2, Segment = groups[0] },
                new ClientDataApi.EventEffect { EventEffectType = EventEffectTypes.Progress, RewardSchedule = 3, Segment = groups[1] },
                new ClientDataApi.EventEffect { EventEffectType = EventEffectTypes.ProgressOnEnd, RewardSchedule = 7 },
            ];
            StoreBundles prize = Array.Find(definitions.RewardScheduleItems!, step => step!.RewardSchedule == 7)!.Reward;
            Array.Find(definitions.StoreBundles!, bundle => bundle!.StoreBundle == prize)!.CostAndContents =
                [new ClientDataApi.StoreTierContentAndCost { Contents = [new ClientDataApi.StoreBundleContent { Category = StoreBundleCategory.Character, Item = (int)Characters.Borlan, Quantity = 1 }] }];
        }
    }

    [Fact]
    public void Keys_do_not_leave_what_is_told_about_an_event()
    {
        OpenPage();
        Chosen.Action_ShowInformation();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<EventDetailsDialog>() is { ParentPage.CurrentState: GuiPage.State.Showing }));
        foreach (KeyCode key in new[] { KeyCode.UpArrow, KeyCode.RightArrow, KeyCode.DownArrow, KeyCode.LeftArrow })
        {
            m_game.Press(key, times: 4);
            Assert.EndsWith("_info", QXSelectableController.Instance!.CurrentlySelected!.SceneObject.Scene.Name, StringComparison.Ordinal);
        }
    }

    /// <summary>Takes the one reward that the chosen event has, and comes back to the page.</summary>
    private void Collect()
    {
        Scenes.FindComponent<EventsPage>()!.Action_Go();
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        m_game.Frames(30);
        m_game.Press(KeyCode.Return, times: 2);
        Assert.True(m_game.RunUntil(() =>
        {
            Scenes.FindComponent<Screens.Chests.OpenContainerSubPage>()?.OnBack();
            return DialogSystem.Instance.Empty && MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_events_page", CurrentState: GuiPage.State.Showing };
        }), $"{MenuSystem.Instance.CurrentPage?.SceneName} {MenuSystem.Instance.CurrentState} {DialogSystem.Instance.CurrentPage?.SceneName}:\n{string.Join('\n', m_game.Written)}");
    }

    /// <summary>Presses on until nothing lies over home any more.</summary>
    private void ComeHome() => Assert.True(m_game.RunUntil(() =>
    {
        if (IsCovered || MenuSystem.Instance.CurrentPage is not { SceneName: "s_menu_home_page" })
        {
            m_game.Frames(20);
            m_game.Press(KeyCode.Escape);
            return false;
        }
        m_game.Frames(120);
        return !IsCovered && m_told.Contains("s_overlay_event_info");
    }), string.Join('\n', m_told));

    /// <summary>Goes back until nothing lies over the page.</summary>
    private void Uncover() => Assert.True(m_game.RunUntil(() =>
    {
        m_game.Frames(20);
        if (IsCovered)
        {
            m_game.Press(KeyCode.Escape);
        }
        return !IsCovered;
    }), $"{DialogSystem.Instance.CurrentPage?.SceneName} {string.Join(' ', m_told)}");

    private void OpenPage()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.events_page);
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_events_page", CurrentState: GuiPage.State.Showing } && Shelf.Chosen != null));
    }

    private void Pass(TimeSpan time)
    {
        m_game.Server.Clock.Advance(time);
        ServerTime.RefreshServerTime();
    }
}
