using Corvane.Meta.Economy;
using Corvane.Meta.Tutorial;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.App;
using Corvane.Screens.Chests;
using Corvane.Screens.Flow;
using Corvane.Screens.Home;
using Corvane.Screens.Lobby;
using Corvane.Screens.Quests;
using Corvane.Screens.Tutorial;
using Corvane.Ui.Framework;
using Server.Accounts;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What home does for a new player who is about to meet others.</summary>
public sealed class FirstHomeTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    private static bool IsSeeking => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking);

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData(0, KeyCode.Escape)]
    [InlineData(0, KeyCode.Return)]                                         // not back to practice, but home, which was never seen
    [InlineData(0, KeyCode.None)]                                           // whoever closes the game there
    [InlineData(1, KeyCode.None)]                                           // whoever has met others since
    public void Whoever_comes_home_for_the_first_time_is_led_to_practice_once_and_told_why(int races, KeyCode pressed)
    {
        Assert.True(m_game.RunUntil(IsAtHome));
        m_game.Change(state => state.Counter(Counters.RacesRun).Value = races);
        FTUEManager.Instance!.SetCompletePhases([FTUEPhase.FirstBoot, FTUEPhase.FirstRace], null);
        Assert.True(m_game.RunUntil(() => FTUEManager.Instance is { WaitingForServerResponse: false }));
        AppFlow.Instance!.SkipsFirstRun = false;
        Begin();
        if (races == 0)
        {
            Assert.Equal((int)MenuPageIdentifier.lobby_setup, MenuSystem.Instance.CurrentPageID);
            Assert.DoesNotContain("s_menu_home_page", m_game.Seen);
            m_game.Frames(60);
            LessonView driver = Scenes.FindComponent<LessonView>()!;
            Assert.NotEmpty(driver.FTUEText.Value);
            if (pressed == KeyCode.None)
            {
                FirstRunFlow.Instance!.IsHomeStillToCome = false;           // as in a program that has just begun
            }
            else
            {
                m_game.Press(pressed);
                Assert.Empty(driver.FTUEText.Value);
            }
            if (pressed == KeyCode.Return)
            {
                Assert.True(m_game.RunUntil(() => SessionManager.CurrentSession is { IsRunning: true }));
                RaceWorldInformation.Instance!.FinishLine!.TriggerEndOfRace(RaceCharactersManager.Instance!.Player!);
                Assert.True(m_game.RunUntil(() =>
                {
                    m_game.Press(KeyCode.Return);
                    return !GameFlow.Instance!.RaceFlowInProgress;
                }));
            }
            Assert.True(pressed == KeyCode.None || m_game.RunUntil(IsAtHome));
            Begin();
        }
        Assert.Equal((true, false), (IsAtHome(), FTUEManager.Instance!.IsAnyPhaseInProgress()));
        m_game.Frames(60);
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => IsSeeking));

        void Begin()
        {
            AppFlow.Instance!.ReloadApp();
            Assert.True(m_game.RunUntil(() => !AppFlow.Instance.IsGameReady));
            m_game.Seen.Clear();
            Assert.True(m_game.RunUntil(() => AppFlow.Instance.IsGameReady && MenuSystem.Instance is { IsTransitioning: false, Empty: false }));
        }
    }

    /// <summary>Enter is pressed all the time while home comes, and once more as a dialog closes over it.</summary>
    [Fact]
    public void A_press_that_was_meant_for_what_was_there_before_begins_no_race()
    {
        Assert.True(m_game.RunUntil(IsAtHome));
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance is { IsTransitioning: false, CurrentPageID: (int)MenuPageIdentifier.settings }));
        MenuSystem.Instance.CurrentPage!.Close();
        for (int frame = 0; !IsAtHome(); frame++)
        {
            m_game.Press(KeyCode.Return);
            Assert.True(frame < 200);
        }
        m_game.Press(KeyCode.Return, times: 5);
        Assert.False(IsSeeking);

        DialogSystem.Instance.ShowPage(DialogPageIdentifier.credits);
        m_game.Frames(60);
        DialogSystem.Instance.CurrentPage!.Close();
        for (int frame = 0; frame < 10 || !DialogSystem.Instance.Empty; frame++)
        {
            m_game.Press(KeyCode.Return);
            Assert.True(frame < 200);
        }
        Assert.False(IsSeeking);

        m_game.Frames(60);
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => IsSeeking));
    }

    [Fact]
    public void Who_clicks_twice_on_the_leagues_begins_no_race()
    {
        Assert.True(m_game.RunUntil(IsAtHome));
        m_game.Frames(60);
        Vector2 leagues = ((RectTransform)PlayerHand.Button("TITLE_LEAGUES").Transform).ScreenRect.Centre;
        foreach (int frames in new[] { 20, 60 })
        {
            DeviceInput.MouseButton(1, true, leagues);
            m_game.Frames(2);
            DeviceInput.MouseButton(1, false, leagues);
            m_game.Frames(frames);
        }
        Assert.Equal(((int)MenuPageIdentifier.tiers_page, false), (MenuSystem.Instance.CurrentPageID, IsSeeking));
    }

    [Theory]
    [InlineData(KeyCode.Q, "nothing", MenuPageIdentifier.garage_page)]
    [InlineData(KeyCode.E, "nothing", MenuPageIdentifier.events_page)]
    [InlineData(KeyCode.Q, "dialog", MenuPageIdentifier.home_page)]
    [InlineData(KeyCode.Q, "search", MenuPageIdentifier.home_page)]
    [InlineData(KeyCode.E, "profile", MenuPageIdentifier.home_page)]
    [InlineData(KeyCode.E, "quests", MenuPageIdentifier.home_page)]
    public void The_keys_for_tabs_lead_to_the_places_beside_home_unless_something_is_in_the_way(KeyCode key, string inTheWay, MenuPageIdentifier expected)
    {
        Assert.True(m_game.RunUntil(IsAtHome));
        m_game.Frames(60);
        Action? begin = inTheWay switch
        {
            "dialog" => () => DialogSystem.Instance.ShowPage(DialogPageIdentifier.credits),
            "search" => LeagueRace.Begin,
            "profile" => () => OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.player_profile),
            "quests" => Scenes.FindComponent<QuestsWidget>()!.Action_OnOpen,
            _ => null,
        };
        begin?.Invoke();
        m_game.Press(key, times: 12);
        m_game.Frames(45);
        Assert.Equal((int)expected, MenuSystem.Instance.CurrentPageID);
    }

    [Fact]
    public void A_driver_who_comes_as_a_gift_is_seen_from_the_day_before_on()
    {
        Assert.True(m_game.RunUntil(IsAtHome));
        GiveawayWidget driver = Scenes.FindComponent<GiveawayWidget>()!;
        Assert.False(driver.IsAvailable);
        m_game.Server.Clock.Advance(TimeSpan.FromDays(1));
        Backend.ServerTime.RefreshServerTime();
        Assert.True(m_game.RunUntil(() => driver is { IsAvailable.Value: true, CanCurrentRewardBeCollected.Value: false }));
        m_game.Server.Clock.Advance(TimeSpan.FromDays(1));
        Backend.ServerTime.RefreshServerTime();
        Assert.True(m_game.RunUntil(() => driver is { IsAvailable.Value: true, CanCurrentRewardBeCollected.Value: true }));
    }

    [Fact]
    public void The_gifts_of_the_day_stand_beside_each_other_and_come_one_after_the_other()
    {
        var now = DateTimeOffset.FromUnixTimeMilliseconds(m_game.Server.Clock.Now);
        m_game.Restart(() => m_game.Server.Clock.Advance(now.Date.AddDays(1).AddHours(10) - now.UtcDateTime));    // in the evening the pause between them leads to the next day
        Assert.True(m_game.Connect());
        Assert.True(m_game.RunUntil(IsAtHome));
        List<ViewDailyFreeGift> gifts = Gifts();
        Assert.Equal([(true, false, false), (false, true, false)], gifts.Select(StateOf));
        var coins = Scenes.FindComponent<PlayerMainStatsBar>()!.Amounts[Tarvo.Enums.Resources.SoftCurrencyA];
        long before = coins.Value;
        gifts[0].Action_CollectGift();
        Assert.True(m_game.RunUntil(() => !FreeGiftManager.IsFreeGiftCollectable(FreeGiftType.DailyFreeGift)));
        Assert.Equal(before, coins.Value);                                  // they are still to be unpacked
        Assert.True(m_game.RunUntil(() =>
        {
            Scenes.FindComponent<OpenContainerSubPage>()?.OnBack();
            return coins.Value > before && IsAtHome();
        }));
        Assert.True(m_game.RunUntil(() => gifts[0].Collected));
        Assert.Equal([(false, false, true), (true, false, false)], gifts.Select(StateOf));
        Assert.Matches(@"^(\d+[dhms] ?){1,2}$", gifts[1].TimeUntilAvailable.Value);
        gifts[1].Action_CollectGift();                                      // who is too early sees what comes next
        Assert.True(DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.giveaway));
        DialogSystem.Instance.CloseAllPages(UISystemClosureReason.StandardClose);
        m_game.Server.Clock.Advance(TimeSpan.FromMinutes(16));
        Backend.ServerTime.RefreshServerTime();
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.Empty && !gifts[1].CollectionOnCooldown));
        gifts[1].Action_CollectGift();
        DailyFreeGiftWidget widget = Scenes.FindComponent<DailyFreeGiftWidget>()!;
        Assert.True(m_game.RunUntil(() => widget.CurrentCycleIsComplete));
        Assert.Empty(Gifts());
        Assert.Matches(@"^(\d+[dhms] ?){1,2}$", widget.CycleRefreshTime.Value);

        static (bool, bool, bool) StateOf(ViewDailyFreeGift gift) => (gift.Collectable, gift.Pending, gift.Collected);

        static List<ViewDailyFreeGift> Gifts()
        {
            List<ViewDailyFreeGift> shown = [];
            Scenes.FindComponents(includeInactive: false, shown);
            return shown;
        }
    }

    private static bool IsAtHome() => MenuSystem.Instance is { IsTransitioning: false, CurrentPageID: (int)MenuPageIdentifier.home_page } && DialogSystem.Instance.Empty;
}
