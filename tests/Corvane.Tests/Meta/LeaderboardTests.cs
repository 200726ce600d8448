using Corvane.Backend;
using Corvane.Meta.Economy;
using Corvane.Meta.Leaderboards;
using Corvane.Meta.Platform;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Corvane.Screens.Leaderboards;
using Corvane.Screens.Race;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Quillon;
using Server;
using Server.Accounts;
using Server.Faults;
using Server.Game;
using Server.Races;
using StateServerApi;
using Tarvo.Enums;
using TimeTrialPage = Corvane.Screens.Lobby.TimeTrialPage;

namespace Corvane.Tests;

/// <summary>Boards between the real game and the real server, over days.</summary>
public sealed class LeaderboardTests : IDisposable
{
    private const LeaderboardIdentifier Board = LeaderboardIdentifier.RunWins;

    private readonly OnlineGame m_game = OnlineGame.LogIn();

    private static LeaderboardProvider Boards => ProcessManager.GetSystem<LeaderboardProvider>()!;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void What_a_board_is_about_is_told_each_week_until_the_player_puts_it_away()
    {
        Assert.True(m_game.RunUntil(() => Boards.IsFirstTimeLeaderboard(Board) && Boards.IsFirstTimeLeaderboard(LeaderboardIdentifier.TimeTrial)));
        Assert.Equal([true, false, true, false], Visit(0, 1, 2, 0));
        Assert.Equal([false, false], Visit(0, 2));
        PassAWeek();
        Assert.True(m_game.RunUntil(() => Boards.IsFirstTimeLeaderboard(Board)));
        Assert.Equal([true], Visit(0));

        List<bool> Visit(params int[] tabs)
        {
            MenuSystem.Instance.MoveToPage(MenuPageIdentifier.leaderboards_page);
            Assert.True(m_game.RunUntil(() => Scenes.FindComponent<LeaderboardsOverlay>() is { ParentPage.CurrentState: GuiPage.State.Showing }));
            LeaderboardsOverlay page = Scenes.FindComponent<LeaderboardsOverlay>()!;
            List<bool> told = [];
            foreach (int tab in tabs)
            {
                page.GetComponent<TabView>()!.Select(tab);
                m_game.Frames(90);
                told.Add(page.IsFirstVisit);
                page.Action_FirstTimePanelDismissed();
            }
            page.ParentPage.Close();
            m_game.Frames(60);
            return told;
        }
    }

    [Fact]
    public void Keys_put_away_what_a_board_is_about_and_begin_no_race_also_if_it_comes_late()
    {
        m_game.Server.Faults.Add("/LeaderboardSetCurrentLeaderboard2", Fault.Late(1), times: 2);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.leaderboards_page);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<LeaderboardsOverlay>() is { ParentPage.CurrentState: GuiPage.State.Showing }));
        Boards.Clear();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<LeaderboardsOverlay>()!.IsFirstVisit));
        m_game.Frames(5);
        Assert.True(PlayerHand.Button("BUTTON_OK").IsSelected);
        m_game.Press(KeyCode.Return);
        m_game.Frames(60);
        Assert.True(PlayerHand.Button("BUTTON_RACE").IsSelected);
        Assert.Equal(1, Scenes.FindComponent<LeaderboardsOverlay>()!.GetComponentInChildren<ScrollRect>()!.NormalizedPosition.Y, 0.0001f);       // its first row stays in sight
    }

    [Fact]
    public void Other_boards_wait_until_the_rewards_of_this_one_are_put_away()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.leaderboards_page);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<LeaderboardsOverlay>() is { ParentPage.CurrentState: GuiPage.State.Showing, IsPossibleRewardsLoaded.Value: true }));
        LeaderboardsOverlay page = Scenes.FindComponent<LeaderboardsOverlay>()!;
        page.Action_FirstTimePanelDismissed();
        m_game.Frames(60);
        foreach (int board in (int[])[0, 1])
        {
            page.Action_ShowRewardInformation();
            m_game.Frames(30);
            m_game.Press(KeyCode.E);
            Assert.Equal(board, page.GetComponent<TabView>()!.Selected);
        }
    }

    [Fact]
    public void A_driver_for_taking_part_is_shown_at_home_also_if_the_game_ended_before_the_result_came()
    {
        m_game.Restart(() => m_game.ChangeSilently(
            _ =>
            {
                var call = new Server.Rules.Call(m_game.Server, m_game.Server.Accounts.All.Single());
                Server.Rules.BoardRules.GiveForTakingPart(call, Server.Boards.Board.TimeTrial.RoundAt(m_game.Server, call.Now)!.UniqueId);
            },
            UpdateTypes.RaceResultFirst));
        Assert.True(m_game.Connect());
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_bundle_opening" }));
    }

    [Fact]
    public void Who_has_played_this_week_hears_of_the_next_one_when_it_begins()
    {
        Assert.True(m_game.RunUntil(() => Boards.IsFirstTimeLeaderboard(Board) && Boards.IsFirstTimeLeaderboard(LeaderboardIdentifier.TimeTrial)));
        Assert.InRange(NoticeOfNewWeek(), 1, 3);
        m_game.Restart();
        Assert.True(m_game.Connect());
        Assert.True(m_game.RunUntil(() => Boards.TryGetPlayerData(Board, out _) && Boards.TryGetPlayerData(LeaderboardIdentifier.TimeTrial, out _)));
        m_game.Frames(60);
        Assert.InRange(NoticeOfNewWeek(), 120, 168);

        double NoticeOfNewWeek()
        {
            m_game.Minimise(isAway: true);
            DateTime time = NotificationManager.Instance!.Scheduled.Single(one => one.Notification == Notification.NewLeaderboard).FireDate;
            m_game.Minimise(isAway: false);
            return (time - ServerTime.CurrentTime).TotalHours;
        }
    }

    [Fact]
    public void The_end_of_a_week_brings_a_new_board_and_a_reward_that_is_given_once()
    {
        Assert.True(m_game.RunUntil(() => Boards.TryGetMetadata(Board, out _)));
        Assert.True(Boards.TryGetCurrentLeaderboardUniqueId(Board, out int first));
        m_game.Change(state => state.AppleLeaderboards = [new AppleLeaderboard { Type = $"{Board}", Value = [new AppleLeaderboardEntry { LeaderboardUniqueId = first, Score = 60 }] }]);
        Assert.True(m_game.RunUntil(() => Boards.TryGetLocalLeaderboardEntryScore(Board, out long score) && score == 60));
        Assert.False(Boards.IsRewardAvailable(Board));

        PassAWeek();
        Assert.True(m_game.RunUntil(() => Boards.IsRewardAvailable(Board)));
        Assert.True(Boards.TryGetCurrentLeaderboardUniqueId(Board, out int second) && second != first);
        Assert.Equal((StoreBundles.LeaderboardRaceWins2, first), (Boards.GetReward(Board)!.Bundle, Boards.GetReward(Board)!.Round.UniqueID));

        // whoever leaves now is told of both later, once
        m_game.Minimise(isAway: true);
        Assert.Equal(
            [Notification.LeaderboardRewardReady, Notification.NewLeaderboard],
            NotificationManager.Instance!.Scheduled.Select(one => one.Notification).Where(one => one is Notification.LeaderboardRewardReady or Notification.NewLeaderboard).OrderBy(one => $"{one}"));
        m_game.Minimise(isAway: false);

        List<ContentReceived?> received = [];
        Boards.RequestCollectReward(Board, received.Add);
        Boards.RequestCollectReward(Board, received.Add);
        Assert.True(m_game.RunUntil(() => received.Count == 2));
        Assert.Single(received, content => content is { GatchaCardDeltas.Count: > 0 });
        Boards.Clear();
        Assert.True(m_game.RunUntil(() => Boards.TryGetPlayerData(Board, out _)));
        m_game.Frames(120);
        Assert.False(Boards.IsRewardAvailable(Board));
    }

    [Theory]
    [InlineData(false, "Place 1 this week")]
    [InlineData(true, "The week ended during this run: it counts for last week.")]
    public void A_run_against_the_clock_tells_what_it_means_for_this_week(bool doesWeekEnd, string news)
    {
        GameServer server = m_game.Server;
        if (doesWeekEnd)
        {
            server.Calendar = server.Calendar with { Start = DateTimeOffset.FromUnixTimeMilliseconds(server.Clock.Now) - TimeSpan.FromDays(7 * 9) + TimeSpan.FromMinutes(1) };
        }
        m_game.ChangeSilently(static state => Array.ForEach([.. state.GlimletLoadouts!.SelectMany(set => set!.GlimletSlots!)], slot => slot!.Glimlet = Glimlet.ProjectileMine));
        RaceTeam own = server.Races.MakeTeam(AccountManager.AccountId, "Anna", 1);
        var setup = new RaceSetup
        {
            Track = "dunmere_track_Easy_exported",
            Mode = RaceMode.TimeTrial1P,
            BoardRound = Server.Boards.Board.TimeTrial.RoundAt(server, server.Clock.Now)!.UniqueId,
            Teams = [own],
            Laps = 1,
            Lap = default(Lap),                                             // the run is over as soon as the test says so
            Countdown = 300,
        };
        server.Races.Open(setup);
        SessionManager.Instance!.StartSessionWithMatchMakingToken(setup.Id, own.Token, server.Races.Url, Tiers.Tier0);
        Session session = SessionManager.CurrentSession!;
        Assert.True(m_game.RunUntil(() => session.GameState == Session.GameStateType.Loading), string.Join('\n', m_game.Written));
        GameFlow.Instance!.StartRace(session.Track!.SceneName);
        m_game.BeginRace(session);
        Assert.True(m_game.RunUntil(static () => RaceCharactersManager.Instance!.Player!.Params.GetPowerupType() == Glimlet.BoostSpeed), "no push at the start");

        server.Clock.Advance(TimeSpan.FromSeconds(70));
        session.PlayerFinished(session.PlayerIndex, session.StartTimeMilliseconds + 65_000);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<TimeTrialResultView>() is { BoardNews.Value.Length: > 0 }), string.Join('\n', m_game.Written));
        Assert.Equal(news, Scenes.FindComponent<TimeTrialResultView>()!.BoardNews.Value);
        Assert.Equal((true, "Retro Zephro for taking part"), (Scenes.FindComponent<TimeTrialResultView>()!.HasReward.Value, Scenes.FindComponent<TimeTrialResultView>()!.Reward.Value));

        // the week's page offers it until it is taken, where it tells what places bring
        ServerTime.RefreshServerTime();                                     // the test has moved the clock of the server alone
        GameFlow.Instance.LeaveRace();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<TimeTrialPage>() is { ShowsBoard: true }));
        Scenes.FindComponent<TimeTrialPage>()!.Action_ShowRewards();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ViewTimeTrialReward>() is { ShowReward.Value: true } offer && offer.RewardCollected != doesWeekEnd));
    }

    [Fact]
    public void A_board_that_does_not_come_is_asked_for_ever_more_rarely()
    {
        Assert.True(m_game.RunUntil(() => Boards.TryGetMetadata(Board, out _)));
        m_game.Server.Faults.Add("/board", Fault.Status(503), times: 1000);
        int questions = 0;
        m_game.Server.Called += path => questions += path == "/board" ? 1 : 0;
        Boards.Clear();
        for (int second = 0; second < 60; second++)
        {
            m_game.Frames(60);
            Thread.Sleep(5);
        }
        // three boards, each after 1, 2, 4, 8, 16 and 32 seconds
        Assert.InRange(questions, 6, 21);
        Assert.True(Boards.HasFailed(Board));
    }

    private void PassAWeek()
    {
        m_game.Server.Clock.Advance(TimeSpan.FromDays(7));
        Backend.ServerTime.RefreshServerTime();
    }
}
