using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Data.Drivers;
using Corvane.Input.Navigation;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Roster;
using Corvane.Platform.Metrics;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Screens.App;
using Corvane.Screens.Chests;
using Corvane.Screens.Flow;
using Corvane.Screens.Garage;
using Corvane.Screens.Home;
using Corvane.Screens.Race;
using Corvane.Ui.Binding;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Quillon;
using Server.Accounts;
using Server.Faults;
using Server.Rules;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The way back from a race that was won on the real server: whatever the player does, what it has brought arrives.</summary>
public sealed class RaceReturnTests : IDisposable
{
    private const string RewardPage = "s_menu_race_reward", HomePage = "s_menu_home_page", OpeningPage = "s_menu_bundle_opening";
    /// <summary>Milliseconds from the start; the server believes no lap of less than ten seconds.</summary>
    private const int FinishTime = 12_000;

    /// <summary>The first place holds the box that welcomes new players.</summary>
    private const ChestOrigin Won = ChestOrigin.VictorySlot1;

    private readonly OnlineGame m_game = OnlineGame.LogIn();
    private readonly List<ViewChestSlot> m_places = [];
    private readonly List<string> m_toasts = [];

    private static int Coins => OnlineGame.Player.GetResourceAmount(Tarvo.Enums.Resources.SoftCurrencyA);

    private string Log => string.Join('\n', m_game.Written);

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Four_presses_lead_from_the_finish_past_the_reward_and_home_to_the_next_search()
    {
        m_game.Change(state => (state.Tier, state.Resource(Tarvo.Enums.Resources.Trophies).Amount) = (Tiers.Tier1, 60));        // the win brings no new league
        Win();
        LetOthersFinish();
        PressOn();
        Assert.True(m_game.RunUntil(() => IsOn(RewardPage)), Log);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<RaceRewardPage>()!.ParentPage.PageParameters is RaceRewardPageParameters { FullResultsShown: true, VictoryChestSlot: Won }));
        Assert.True(m_game.RunUntil(() => Plays("results")));
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => IsOn(HomePage)));
        Assert.Equal((true, "+60"), (Scenes.FindComponent<TrophyChangeView>()!.IsShown.Value, Scenes.FindComponent<TrophyChangeView>()!.Change.Value));
        m_game.Frames(40);
        Assert.True(Plays("menu"));
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking)));
    }

    /// <summary>Who is in a hurry goes on before the server has told what there is.</summary>
    [Theory]
    [InlineData("nothing", false, true)]
    [InlineData("nothing", true, true)]
    [InlineData("a league", false, false)]
    [InlineData("a league", true, false)]
    [InlineData("a level", false, false)]
    [InlineData("boxes", false, false)]
    public void Whoever_presses_what_is_marked_races_again_unless_that_leads_past_something_at_home(string waiting, bool isHasty, bool racesAgain)
    {
        m_game.Change(state =>
        {
            (state.Tier, state.Resource(Tarvo.Enums.Resources.Trophies).Amount) = waiting == "a league" ? (Tiers.Tier0, 0) : (Tiers.Tier1, 60);
            state.Resource(Tarvo.Enums.Resources.XP).Amount = waiting == "a level" ? 60 : 0;
            foreach (ChestOrigin place in waiting == "boxes" ? [ChestOrigin.VictorySlot2, ChestOrigin.VictorySlot3] : Array.Empty<ChestOrigin>())
            {
                (state.Chest(place).Status, state.Chest(place).ChestType) = (ChestStatus.Locked, state.Chest(ChestOrigin.VictorySlot0).ChestType);
            }
        });
        Win();
        if (!isHasty)
        {
            LetOthersFinish();
            Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ViewRaceEarnings>()!.HasArrived), Log);
        }
        SeeRewards();
        m_game.Frames(40);
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => !GameFlow.Instance!.RaceInProgress), Log);
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(20));              // nobody waits longer for the others
        Assert.True(m_game.RunUntil(() => IsOn(RewardPage)), Log);
        Assert.Equal(isHasty, Scenes.FindComponent<RaceRewardPage>()!.ShowsGains);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<RaceRewardPage>()!.ParentPage.PageParameters is RaceRewardPageParameters { FullResultsShown: true }));
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => IsOn(HomePage)), Log);
        m_game.Frames(60);
        Assert.Equal(racesAgain, OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking));
    }

    /// <summary>A lost race has no page for its reward, and leads straight home.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_coins_of_a_race_fly_in_at_home_once_and_count_as_they_arrive(bool wins)
    {
        m_game.Change(state => (state.Tier, state.Resource(Tarvo.Enums.Resources.Trophies).Amount) = (Tiers.Tier1, 60));
        if (wins)
        {
            Win();
            LetOthersFinish();
            PressOn();
            Assert.True(m_game.RunUntil(() => IsOn(RewardPage)), Log);
            MenuSystem.Instance.CurrentPage!.Close();
        }
        else
        {
            Lose();
            GameFlow.Instance!.LeaveRace();
        }
        LastRace race = SessionManager.LastRace!;
        Assert.Equal((true, race.Before.Coins, race.After.Coins), WatchHome());
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        Assert.True(m_game.RunUntil(() => IsOn("s_menu_settings")), Log);
        MenuSystem.Instance.CurrentPage!.Close();
        Assert.Equal((false, race.After.Coins, race.After.Coins), WatchHome());

        (bool HaveFlown, long First, long Last) WatchHome()
        {
            Assert.True(m_game.RunUntil(() => IsOn(HomePage)), Log);
            IntCounter counter = Scenes.FindComponent<PlayerMainStatsBar>()!.GetComponent<IntCounter>()!;
            (bool haveFlown, long first) = (false, counter.Output.Value);
            for (int frame = 0; frame < 150; frame++)
            {
                m_game.Frames(1);
                haveFlown |= AreCoinsFlying();
            }
            return (haveFlown, first, counter.Output.Value);
        }
    }

    [Fact]
    public void Coins_wait_until_a_new_league_has_been_celebrated()
    {
        Win();
        LetOthersFinish();
        PressOn();
        Assert.True(m_game.RunUntil(() => IsOn(RewardPage)), Log);
        MenuSystem.Instance.CurrentPage!.Close();
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.tier_unlocked)), Log);
        for (int frame = 0; frame < 120; frame++)
        {
            m_game.Frames(1);
            Assert.False(AreCoinsFlying());
        }
        DialogSystem.Instance.CurrentPage!.Close();
        Assert.True(m_game.RunUntil(AreCoinsFlying), Log);
    }

    /// <summary>The page on which the player has asked for the race is still there beneath the loading screen, and questions may come there.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_presses_on_while_a_race_loads_asks_for_no_other_one_and_answers_nothing_unread(bool isAsked)
    {
        Assert.True(m_game.RunUntil(() => IsOn(HomePage)), Log);
        m_game.Frames(60);
        GameFlow.Instance!.StartRace(m_game.JoinRace(laps: 1, longest: 600_000).Track!.SceneName);
        m_game.Frames(2);
        bool hasPressed = false;
        if (isAsked)
        {
            Dialogs.Ask(new DialogGeneralInformationParameters { m_positiveButtonLabel = "OK", m_confirmationCallback = () => hasPressed = true });
        }
        Assert.True(m_game.RunUntil(() =>
        {
            m_game.Press(KeyCode.Return);
            hasPressed |= OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking) || DialogSystem.Instance.Empty == isAsked;
            return GameFlow.Instance.RaceInProgress;
        }), Log);
        Assert.False(hasPressed);

        // what was beneath takes keys again
        GameFlow.Instance.LeaveRace();
        Assert.True(m_game.RunUntil(() =>
        {
            m_game.Press(KeyCode.Return);
            return OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking);
        }), Log);
        Assert.Equal(isAsked, hasPressed);
    }

    [Fact]
    public void A_lost_race_leads_to_the_next_search_without_another_page()
    {
        Lose();
        Assert.True(Scenes.FindComponent<ViewRaceEarnings>()!.HasFind);     // or nobody would hear of the card that lay on the way
        RaceAgain();
        Assert.True(m_game.RunUntil(() => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking)), Log);
        Assert.DoesNotContain(RewardPage, m_game.Seen);
    }

    /// <summary>Zephro has enough for two ranks, of which the results take one.</summary>
    [Fact]
    public void The_results_take_the_ranks_that_are_ready_and_count_what_they_bring()
    {
        m_game.Change(state => (state.Character(Characters.Zephro).Rank!.Xp, state.Character(Characters.Flimmo).Rank!.Xp) = (90, 39));
        int coins = Coins;
        Lose();
        SeeRewards();
        var ranks = new List<RaceRankView>();
        Scenes.FindComponents(includeInactive: false, ranks);
        Assert.True(m_game.RunUntil(() => ranks.Count(rank => rank.HasRisen) == 2), Log);
        Assert.Equal([(1, 90 + 10 - 40), (1, 39 + 12 - 40), (0, 10)], [RankOf(Characters.Zephro), RankOf(Characters.Flimmo), RankOf(Characters.Pimblet)]);
        Assert.DoesNotContain(ranks, rank => rank.LeadsToRank);
        Assert.Equal(1, PlayerStateFile.Load()!.Character(Characters.Flimmo).Rank!.Level);      // also for a game that is killed now

        // the team-mates came first and second
        var rows = new List<PlayerRaceResultView>();
        Scenes.FindComponents(includeInactive: true, rows);
        Assert.Equal(["–", "10", "6"], rows.Where(row => row.Player.IsFriendly).Select(row => row.PodiumPoints.Value));
        Assert.Equal($"+{Coins - coins}", Scenes.FindComponent<ViewRaceEarnings>()!.CoinDelta);
    }

    [Fact]
    public void The_results_show_a_driver_who_comes_with_a_rank()
    {
        m_game.Change(state =>
        {
            state.CharacterLoadouts![0]!.CharacterSlots![0]!.Character = Characters.Lirra;
            state.Character(Characters.Lirra).Rank = new StateServerApi.CharacterRank { Level = 2, Xp = 90 };
        });
        Lose();
        SeeRewards();
        RaceRankView own = Scenes.FindComponent<RaceRankView>()!;
        Assert.True(m_game.RunUntil(() => own.HasRisen), Log);
        Assert.Equal((true, CharacterDefinition.Get(Characters.PopstarLirra)!.Name), (own.HasNewDriver, own.DriverName));
        Assert.False(CharactersManager.GetCharacterState(Characters.PopstarLirra).IsLocked);
    }

    /// <param name="comesAt">When the news of the race come: before the player goes on, in that very frame, or later.</param>
    [Theory]
    [InlineData("before")]
    [InlineData("now")]
    [InlineData("later")]
    public void Whoever_races_again_without_a_look_at_what_the_race_has_brought_has_the_new_rank_all_the_same(string comesAt)
    {
        m_game.Change(state => state.Character(Characters.Zephro).Rank!.Xp = 90);
        Win();
        if (comesAt == "now")
        {
            QXEventDispatch.RegisterInterest("OnRaceResultUpdateReceived", this);
        }
        else if (comesAt == "later")
        {
            RaceAgain();
        }
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(20));              // nobody waits longer for the others
        if (comesAt == "before")
        {
            Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ViewRaceEarnings>()!.HasArrived), Log);
            RaceAgain();
        }
        Assert.True(m_game.RunUntil(() => RankOf(Characters.Zephro).Level == 1), Log);
        QXEventDispatch.UnregisterAllInterests(this);
    }

    [Fact]
    public void A_rank_that_the_results_could_not_take_is_one_press_away_from_them()
    {
        OnlineGame.BearFailures();
        RaceRankView own = LoseWithRank(Fault.Refused);
        Assert.True(m_game.RunUntil(() => own.LeadsToRank), Log);
        Assert.False(own.HasRisen);
        own.GetComponentInChildren<QXButton>()!.Press();
        Assert.True(m_game.RunUntil(() => IsOn("s_menu_team_info")), Log);
        m_game.Frames(40);
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => RankOf(Characters.Zephro).Level == 1), Log);
    }

    [Fact]
    public void A_rank_that_a_slow_server_is_asked_for_twice_is_taken_once_and_told()
    {
        QXEventDispatch.RegisterInterest("OnQueueFeedbackMessage", this);
        LoseWithRank(Fault.Late(3));
        Assert.True(m_game.RunUntil(() => CharactersManager.Instance!.CharacterUpgradeInProgress), Log);
        bool hasCome = false;
        CharactersManager.Instance!.UpgradeCharacterRank(Characters.Zephro, content => hasCome = content is not null);
        RaceAgain();
        Assert.True(m_game.RunUntil(() => !CharactersManager.Instance.CharacterUpgradeInProgress), Log);
        QXEventDispatch.UnregisterAllInterests(this);
        Assert.Equal((true, 1), (hasCome, RankOf(Characters.Zephro).Level));
        Assert.Equal("Zephro: rank 2\n30 coins", Assert.Single(m_toasts, toast => toast.Contains("rank")));
    }

    /// <summary>Between the results and home a winner looks at the reward, where no toast is shown.</summary>
    [Theory]
    [InlineData(Characters.Zephro, 0, "Zephro: rank 2\n30 coins")]
    [InlineData(Characters.Lirra, 2, "Lirra: rank 4\nNew: Gala Lirra")]
    public void A_rank_that_comes_late_is_told_at_home(Characters driver, int rank, string toast)
    {
        m_game.Change(state =>
        {
            state.CharacterLoadouts![0]!.CharacterSlots![0]!.Character = driver;
            state.Character(driver).Rank = new() { Level = rank, Xp = 90 };
        });
        m_game.Server.Faults.Add("/CharacterRankUp", Fault.Late(2), times: 1);
        Win();
        LetOthersFinish();
        SeeRewards();
        Assert.True(m_game.RunUntil(() => CharactersManager.Instance!.CharacterUpgradeInProgress), Log);
        Scenes.FindComponent<RaceResultOverlay>()!.Action_ContinueButtonPressed();
        Assert.True(m_game.RunUntil(() => IsOn(RewardPage) && !CharactersManager.Instance!.CharacterUpgradeInProgress), Log);
        MenuSystem.Instance.CurrentPage!.Close();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ViewGeneralFeedbackMessage>()?.Message.Value == toast), Log);
    }

    [Fact]
    public void Whoever_clicks_on_from_the_results_without_moving_the_mouse_comes_home()
    {
        m_game.Change(static state => (state.Tier, state.Resource(Tarvo.Enums.Resources.Trophies).Amount) = (Tiers.Tier1, 60));
        Lose();
        m_game.Frames(60);
        Vector2 place = ((RectTransform)EventSystem.Current!.SelectedObject!.Transform).ScreenRect.Centre;
        for (int click = 1; click <= 2; click++)
        {
            DeviceInput.MouseButton(1, true, place);
            m_game.Frames(2);
            DeviceInput.MouseButton(1, false, place);
            m_game.Frames(40);
        }
        Assert.True(m_game.RunUntil(() => IsOn(HomePage)), Log);
        m_game.Frames(60);
        Assert.False(OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking));
    }

    [Fact]
    public void Who_come_in_at_the_same_moment_stand_in_the_places_that_are_paid()
    {
        Win();
        Session session = SessionManager.CurrentSession!;
        foreach (SessionPlayer other in session.Players.Where(player => player.Index != session.PlayerIndex))
        {
            session.PlayerFinished(other.Index, session.StartTimeMilliseconds + FinishTime + 100);
        }
        Assert.True(m_game.RunUntil(() => session.RaceFinishConfirmed), Log);
        var rows = new List<PlayerRaceResultView>();
        Scenes.FindComponents(includeInactive: false, rows);
        Assert.Equal([0, 1, 2, 3, 4, 5], rows.OrderBy(row => row.RacePosition.Value).Select(row => row.Player.FinalPosition));
    }

    /// <summary>With no free place either, opening a box would not help.</summary>
    [Theory]
    [InlineData(15, false, "LABEL_CHEST_LIMIT_REACHED")]
    [InlineData(15, true, "LABEL_CHEST_LIMIT_REACHED")]
    [InlineData(14, true, "LABEL_CHEST_ROW_FULL")]
    public void A_winner_who_gets_no_box_reads_why(int boxesToday, bool isRowFull, string why)
    {
        m_game.Change(state =>
        {
            (state.Counter(Counters.VictoryChestCount).Value, state.TimeStamp(TimeStamps.LastVictoryChestLimitResetTime).Value) = (boxesToday, m_game.Server.Clock.Now);
            foreach (ChestOrigin place in isRowFull ? ChestsManager.AllVictoryChestSlots : [])
            {
                (state.Chest(place).Status, state.Chest(place).ChestType) = (ChestStatus.Locked, state.Chest(ChestOrigin.VictorySlot0).ChestType);
            }
        });
        Win();
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(20));
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ViewRaceEarnings>()!.HasArrived), Log);
        PressOn();
        Assert.True(m_game.RunUntil(() => IsOn(RewardPage)), Log);
        Assert.Equal(StringTable.GetString(why), Scenes.FindComponent<RaceRewardPage>()!.ChestString);
    }

    [Theory]
    [InlineData(true, "LABEL_WINNER")]
    [InlineData(false, "LABEL_RIVAL_WINNER")]
    public void Who_comes_second_reads_at_the_line_whose_team_has_won(bool isBehindMate, string winner)
    {
        Session session = Begin();
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(15));
        session.PlayerFinished(session.Players.First(one => isBehindMate ? one is { IsFriendly: true, IsDominant: false } : one.IsOpponentDominant).Index, session.StartTimeMilliseconds + FinishTime);
        session.PlayerFinished(session.PlayerIndex, session.StartTimeMilliseconds + FinishTime + 100);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<RaceResultOverlay>() is { IsFinishing.Value: true }), Log);
        RaceResultOverlay results = Scenes.FindComponent<RaceResultOverlay>()!;
        Assert.Equal((false, true, StringTable.GetString(winner)), (results.HasWon.Value, results.NamesWinnerAtLine.Value, results.PodiumBannerText.Value));
    }

    [Fact]
    public void A_server_that_is_lost_behind_the_line_is_told_on_the_results_and_in_no_dialog()
    {
        OnlineGame.BearFailures();
        Session session = Begin();

        // five seconds after the finish the server would end the race: its clock waits for the frames, however busy the machine is
        m_game.Server.Clock.Stop();
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(15));
        session.PlayerFinished(session.PlayerIndex, session.StartTimeMilliseconds + FinishTime);
        Assert.True(m_game.RunUntil(() =>
        {
            m_game.Server.Clock.Advance(TimeSpan.FromMilliseconds(5));
            return Scenes.FindComponent<RaceResultOverlay>() is { ShowsTable.Value: true } && Scenes.FindComponent<ViewRaceEarnings>() is { IsActiveAndEnabled: true };
        }), Log);
        (RaceResultOverlay results, ViewRaceEarnings earnings) = (Scenes.FindComponent<RaceResultOverlay>()!, Scenes.FindComponent<ViewRaceEarnings>()!);
        Assert.Equal((false, false), (results.IsCutOff.Value, earnings.IsOverdue.Value));
        m_game.Server.Faults.Add(Fault.Refused);
        session.Connection.Leave("the cable is pulled");
        Assert.True(m_game.RunUntil(() => results.IsCutOff && earnings.IsOverdue), Log);
        var rows = new List<PlayerRaceResultView>();
        Scenes.FindComponents(includeInactive: false, rows);
        Assert.DoesNotContain(rows, row => row.FinishTime == StringTable.GetString("LABEL_RACE_STILL_RACING"));
        Assert.True(DialogSystem.Instance.Empty);
    }

    [Fact]
    public void Escape_asks_whether_to_leave_a_race_and_takes_the_question_back()
    {
        Begin();
        m_game.Press(KeyCode.Escape);
        Assert.False(DialogSystem.Instance.Empty);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<EndRunDialog>() != null), Log);
        EndRunDialog question = Scenes.FindComponent<EndRunDialog>()!;
        string early = question.Explanation;
        m_game.Frames(600);
        Assert.Equal((StringTable.GetString("BODY_END_RUN_EARLY"), StringTable.GetString("BODY_END_RUN")), (early, question.Explanation.Value));
        QXInputModule.Current!.HardwareCursorVisibility = true;         // as after a look with the mouse
        m_game.Press(KeyCode.Escape);
        m_game.Frames(60);
        Assert.True(DialogSystem.Instance.Empty);
        Assert.False(QXInputModule.Current.HardwareCursorVisibility);
    }

    [Fact]
    public void Whoever_hurries_away_from_the_results_still_sees_what_the_race_has_brought_and_so_does_who_counts_races()
    {
        var told = new List<MetricsEvent.RaceComplete>();
        MetricsCollector.Collected += Hear;
        Win();
        m_game.Press(KeyCode.Escape);
        m_game.Frames(40);
        m_game.Press(KeyCode.Escape);
        Assert.True(m_game.RunUntil(() => !GameFlow.Instance!.RaceInProgress), Log);
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(20));        // nobody waits longer for the others
        Assert.True(m_game.RunUntil(() => IsOn(RewardPage)), Log);
        MetricsCollector.Collected -= Hear;
        MetricsEvent.RaceComplete race = Assert.Single(told);
        Assert.Equal((1, 1, false, 60), (race.PlayerFinishPosition, race.TeamFinishPosition, race.DidNotFinish, race.TrophiesChange));
        Assert.Equal(SessionManager.LastRace!.Coins, race.TokensChange);
        Assert.True(race.TokensChange > 0);

        void Hear(MetricsEvent one) => told.AddRange(one is MetricsEvent.RaceComplete complete ? [complete] : []);
    }

    [Fact]
    public void A_race_that_was_given_up_is_counted_with_what_it_has_cost_though_the_player_is_in_the_next_one()
    {
        m_game.Change(state => state.Resource(Tarvo.Enums.Resources.Trophies).Amount = 100);
        var told = new List<MetricsEvent.RaceComplete>();
        MetricsCollector.Collected += Hear;
        Begin(longest: 18_000);
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(12));              // who leaves sooner loses nothing
        GameFlow.Instance!.LeaveRace(playerAbandonedRace: true);
        Assert.True(m_game.RunUntil(() => !GameFlow.Instance.RaceFlowInProgress), Log);
        Begin();
        PlayerStateManager.Instance!.DoGetNewUpdates();
        Assert.True(m_game.RunUntil(() => told.Count > 0), Log);
        MetricsCollector.Collected -= Hear;
        MetricsEvent.RaceComplete race = Assert.Single(told);
        Assert.Equal((true, 6, 2), (race.DidNotFinish, race.PlayerFinishPosition, race.TeamFinishPosition));
        Assert.InRange(race.TrophiesChange, -99, -1);
        Assert.Equal(OnlineGame.Player.GetResourceAmount(Tarvo.Enums.Resources.Trophies) - 100, race.TrophiesChange);

        void Hear(MetricsEvent one) => told.AddRange(one is MetricsEvent.RaceComplete complete ? [complete] : []);
    }

    [Fact]
    public void A_game_that_was_killed_after_the_finish_finds_its_box_and_its_trophies()
    {
        int trophies = OnlineGame.Player.GetResourceAmount(Tarvo.Enums.Resources.Trophies);
        Win();
        LetOthersFinish();
        m_game.Restart();
        Assert.True(m_game.Connect(), Log);
        Assert.True(m_game.RunUntil(() => ChestsManager.GetChest(Won) is not null), Log);
        Assert.True(OnlineGame.Player.GetResourceAmount(Tarvo.Enums.Resources.Trophies) > trophies);
    }

    [Fact]
    public void Whoever_closes_the_game_in_the_middle_of_a_race_reads_once_what_that_has_cost()
    {
        m_game.Change(state => state.Resource(Tarvo.Enums.Resources.Trophies).Amount = 40);
        Begin();
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(15));
        QXEventDispatch.RegisterInterest("OnQueueFeedbackMessage", this);
        foreach (string[] told in (string[][])[["You left a race: −15 trophies"], []])
        {
            m_toasts.Clear();
            m_game.Restart(() => m_game.Server.Clock.Advance(TimeSpan.FromSeconds(15)));
            Assert.True(m_game.Connect(), Log);
            Assert.True(m_game.RunUntil(() => OnlineGame.Player.GetResourceAmount(Tarvo.Enums.Resources.Trophies) == 25), Log);
            m_game.Frames(600);
            Assert.Equal(told, m_toasts.Where(toast => toast.Contains("race")));
        }
        QXEventDispatch.UnregisterAllInterests(this);
    }

    [Fact]
    public void A_clock_that_is_set_while_the_window_is_minimised_ends_no_race()
    {
        Begin();
        var clock = new SetClock();
        ServerTime.Device = clock;
        m_game.Minimise(true);
        clock.Ahead = TimeSpan.FromHours(2);
        m_game.Minimise(false);
        m_game.Frames(60);
        ServerTime.Device = TimeProvider.System;
        Assert.True(GameFlow.Instance!.RaceInProgress, Log);
    }

    /// <summary>The connection may be lost while the page with the reward is open.</summary>
    [Fact]
    public void Another_race_that_was_wished_for_is_forgotten_when_the_game_begins_anew()
    {
        bool hasBegun = false;
        GameFlow.Instance!.WishAtHome = () => hasBegun = true;
        AppFlow.Instance!.ReloadApp();
        Assert.True(m_game.RunUntil(() => !AppFlow.Instance.IsGameReady));
        Assert.True(m_game.RunUntil(() => AppFlow.Instance.IsGameReady && IsOn(HomePage)), Log);
        Assert.False(hasBegun);
    }

    [Theory]
    [InlineData("late")]
    [InlineData("refused")]
    public void A_box_can_be_opened_however_its_first_answer_went(string answer)
    {
        m_game.Change(state => Chests.Fill(new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!), state.Chest(Won), ChestType.ZKRTuneUpSTier01, ChestStatus.Unlocked));
        Assert.True(m_game.RunUntil(() => IsOn(HomePage)));
        m_game.Server.Faults.Add("/ChestsOpenChest", answer == "late" ? Fault.Late(1) : Fault.Error(ErrorCodes.ServerBusy, Severity.Warn));
        Open();
        if (answer == "refused")
        {
            Assert.True(m_game.RunUntil(() => IsOn(HomePage)), Log);
            Assert.NotNull(ChestsManager.GetChest(Won));
            Open();
        }
        Assert.True(m_game.RunUntil(() =>
        {
            Scenes.FindComponent<OpenContainerSubPage>()?.OnBack();
            return ChestsManager.GetChest(Won) is null && IsOn(HomePage);
        }), Log);
    }

    private static void RaceAgain() => Scenes.FindComponent<RaceResultOverlay>()!.Action_RaceAgain();

    private void Event_OnRaceResultUpdateReceived() => RaceAgain();

    private void Event_OnQueueFeedbackMessage(FeedbackMessage message) => m_toasts.AddRange(message is GeneralFeedbackMessage { Message: var text } ? [text] : []);

    private static bool IsOn(string page) => MenuSystem.Instance is { CurrentState: PageStackSystem<MenuPage>.State.Open, CurrentPage: { CurrentState: GuiPage.State.Showing } current } && current.SceneName == page;

    private static bool Plays(string piece)
    {
        List<AudioSource> channels = [];
        MusicManager.Instance!.SceneObject.GetComponents(channels);
        return channels.Exists(channel => channel.IsPlaying && channel.Clip!.Name == piece);
    }

    private static bool AreCoinsFlying()
    {
        List<MovingParticleEffect> swarms = [];
        Scenes.FindComponents(includeInactive: false, swarms);
        return swarms.Exists(swarm => swarm.Sprite?.Name == "resource_coin");
    }

    private static (int Level, int XP) RankOf(Characters driver) => (CharactersManager.GetCharacterState(driver).Rank.Level, CharactersManager.GetCharacterState(driver).Rank.XP);

    private void Open()
    {
        Scenes.FindComponents(includeInactive: false, m_places);
        m_places.Find(place => place.ChestSlotToTrack == Won)!.OnChestSlotClicked();
        Assert.True(m_game.RunUntil(() => m_game.Seen[^1] == OpeningPage), Log);
    }

    /// <summary>Brings the player over the line before all others. They drive on, and the race with them.</summary>
    private Session Begin(int longest = 600_000)
    {
        Session session = m_game.JoinRace(laps: 1, longest);
        GameFlow.Instance!.StartRace(session.Track!.SceneName);
        m_game.BeginRace(session);
        return session;
    }

    /// <summary>Brings the player over the line after all others, and waits for what that has brought.</summary>
    private void Lose()
    {
        Session session = Begin();
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(15));
        foreach (SessionPlayer racer in session.Players.OrderBy(racer => racer.Index == session.PlayerIndex))
        {
            long time = session.StartTimeMilliseconds + FinishTime + (racer.Index == session.PlayerIndex ? 1000 : 0);
            session.PlayerFinished(racer.Index, time);
        }
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ViewRaceEarnings>() is { HasArrived.Value: true, IsActiveAndEnabled: true }), Log);
    }

    /// <summary>Presses on from how the race ended to what it has brought.</summary>
    private void SeeRewards()
    {
        m_game.Frames(60);
        m_game.Press(KeyCode.Return);
        Assert.True(Scenes.FindComponent<RaceResultOverlay>()!.ShowsRewards);
    }

    /// <summary>The same, and then out of the race, to no other one.</summary>
    private void PressOn()
    {
        SeeRewards();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ViewRaceEarnings>()!.HasArrived), Log);
        m_game.Frames(40);
        m_game.Press(KeyCode.Escape);
    }

    /// <summary>The same with enough experience for two ranks, and a server that does not simply give the first.</summary>
    private RaceRankView LoseWithRank(Fault fault)
    {
        m_game.Change(state => state.Character(Characters.Zephro).Rank!.Xp = 90);
        m_game.Server.Faults.Add("/CharacterRankUp", fault, times: 1);
        Lose();
        SeeRewards();
        return Scenes.FindComponent<RaceRankView>()!;
    }

    private void Win()
    {
        Session session = Begin();
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(15));
        long time = session.StartTimeMilliseconds + FinishTime;
        session.PlayerFinished(session.PlayerIndex, time);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<RaceResultOverlay>() is { ShowsTable.Value: true }), Log);
        m_game.Frames(60);
    }

    /// <summary>Ends the race behind the player, and waits until the server has counted it.</summary>
    private void LetOthersFinish()
    {
        Session session = SessionManager.CurrentSession!;
        foreach (SessionPlayer other in session.Players.Where(player => player.Index != session.PlayerIndex))
        {
            session.PlayerFinished(other.Index, session.StartTimeMilliseconds + FinishTime + (100 * other.Index));
        }
        Assert.True(m_game.RunUntil(() => m_game.Server.Accounts.All.Single().State.Chest(Won).Status == ChestStatus.Locked), Log);
    }
}
