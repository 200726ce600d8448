using Corvane.Backend;
using Corvane.Data.Drivers;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Protocol;
using Quillon;
using RaceServerAPI;
using Tarvo.Enums;
using static Corvane.Race.Net.ConnectionBase;

namespace Corvane.Tests.Sessions;

/// <summary>No race server can freeze, bloat or strand a game.</summary>
public sealed class HostileServerTests : IDisposable
{
    private readonly RaceRunner m_game = new();
    private readonly TestConnection m_connection = new();
    private readonly List<ConnectionStatus> m_heard = [];

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData(2002, 10)]                                                // a second may end among them
    [InlineData(1, 100_000)]
    public void A_server_that_sends_more_than_a_race_needs_is_left(int messages, int length)
    {
        Join();
        for (int i = 0; i < messages; i++)
        {
            m_connection.Say(new byte[length]);
        }
        Assert.Equal((ConnectionStateType.Finished, ConnectionStatus.LostPermenantly), (m_connection.State, m_connection.Status));
    }

    [Fact]
    public void Thousands_of_race_actions_are_neither_done_nor_waited_for()
    {
        Session session = Join();
        RunTo(session, Session.GameStateType.Starting);
        PlayerAction[] actions = [.. Enumerable.Range(0, 5000).Select(_ => new PlayerAction { PlayerIndex = 1, ActionType = ActionType.PowerupProjectileFire, IntParams = [], BoolParams = [] })];
        int done = 0;
        session.GetPlayer(1)!.AddActionHandler(ActionType.PowerupProjectileFire, _ => done++);
        session.Dispatcher.TriggerOnRunningServerUpdate(new RunningServerUpdate { Inboxes = [new PlayerActionInbox { Actions = actions }] });
        Assert.InRange(done, 1, 2000);                      // so many a second are allowed, and a busy machine may need some
        Assert.Equal(ConnectionStateType.Finished, m_connection.State);
    }

    /// <summary>Each use of a power-up costs time: thousands of millions at once would stop the game.</summary>
    [Fact]
    public void No_racer_holds_more_uses_than_racers_can_whatever_a_server_says()
    {
        Session session = Join();
        RunTo(session, Session.GameStateType.Starting);
        int held = 0;
        session.GetPlayer(1)!.SyncPlayerState += (_, uses, _) => held = uses;
        session.Dispatcher.TriggerOnRunningServerResynchronise(new RunningServerResynchronise
        {
            Players = [new RunningPlayerResynchronise { PlayerIndex = 1, Powerup = PowerupServerMapping.ProjectileLightning, SpawnNumber = int.MaxValue }],
        });
        Assert.InRange(held, 1, 9);
    }

    [Fact]
    public void Whoever_a_server_lets_fire_on_and_on_does_not_fill_the_road()
    {
        m_game.Start();
        Assert.True(m_game.RunUntil(() => RaceRunner.Session.IsRunning, 30));
        Character racer = RaceRunner.Racers.Characters[0];
        for (int i = 1; i < 400; i++)
        {
            WeaponManager.Instance!.OnFire(Glimlet.ProjectileMine, 3, 1, racer, null, RaceRunner.Session.FixedServerTimeMilliseconds, i);
        }
        Assert.InRange(racer.Params.ActiveWeapons.Count, 10, 50);
    }

    /// <summary>In a race it is waited for a while, since it may come back; before that there is nothing to wait for. The countdown is silent anyway.</summary>
    [Theory]
    [InlineData(Session.GameStateType.Connected, 61_000, ConnectionStateType.Finished)]
    [InlineData(Session.GameStateType.Starting, 61_000, ConnectionStateType.ReconnectWait)]
    public void A_server_that_only_answers_pings_is_as_good_as_gone(Session.GameStateType state, long silence, ConnectionStateType then)
    {
        Session session = Join();
        RunTo(session, state);
        session.UtcTime += silence / 2;
        session.Update();
        Assert.Equal(ConnectionStateType.Connected, m_connection.State);
        session.UtcTime += silence / 2;
        session.Update();
        Assert.Equal(then, m_connection.State);
    }

    /// <summary>The race server waits for ten seconds, too: what comes then comes too late.</summary>
    [Fact]
    public void A_line_that_stays_broken_is_tried_until_just_before_the_race_is_lost()
    {
        Session session = Race();
        m_connection.Report(1006);
        double lost = Time.UnscaledNow, tried = 0, triedBefore = 0;
        for (int attempts = m_connection.Attempts; m_connection.State != ConnectionStateType.Finished && Time.UnscaledNow < lost + 12;)
        {
            m_game.Frames(1);
            session.Update();
            if (m_connection.Attempts > attempts)
            {
                (attempts, triedBefore, tried) = (m_connection.Attempts, tried, Time.UnscaledNow - lost);
                m_connection.Refuse();
            }
        }
        Assert.Equal(ConnectionStateType.Finished, m_connection.State);
        Assert.InRange(triedBefore, 9, 9.7);
        Assert.InRange(tried, 10, 10.2);
    }

    /// <summary>Whoever were told so would stand still in a race that goes on.</summary>
    [Fact]
    public void A_line_that_comes_back_at_the_last_moment_is_not_called_lost_while_the_server_has_yet_to_answer()
    {
        Session session = Race();
        m_connection.Report(1006);
        m_game.Frames(590);
        session.Update();
        m_connection.ReportOpen();
        QXEventDispatch.RegisterInterest("ConnectionQualityChanged", this);
        m_game.Frames(30);
        session.Dispatcher.TriggerOnReconnected(new Reconnected());
        QXEventDispatch.UnregisterAllInterests(this);
        Assert.Equal((ConnectionStateType.Connected, false), (m_connection.State, m_heard.Contains(ConnectionStatus.LostPermenantly)));
    }

    /// <summary>The others have driven laps meanwhile of which it knows nothing.</summary>
    [Fact]
    public void A_game_that_stood_still_for_long_is_out_of_its_race()
    {
        Session session = Race();
        session.UtcTime += 11_000;
        session.Update();
        Assert.Equal(ConnectionStateType.Finished, m_connection.State);
    }

    /// <param name="missed">Milliseconds that the race has gone on meanwhile.</param>
    /// <param name="then">What becomes of the connection.</param>
    [Theory]
    [InlineData(0, ConnectionStateType.Connected)]
    [InlineData(15_000, ConnectionStateType.Finished)]
    public void A_clock_that_was_set_costs_no_race_but_one_that_was_slept_through_is_over(long missed, ConnectionStateType then)
    {
        Session session = Race();
        int asked = m_connection.ClockQuestions;
        ServerTime.Device = new SetClock { Ahead = TimeSpan.FromHours(1) };
        session.Update();
        ServerTime.Device = TimeProvider.System;
        Assert.Equal((asked + 1, ConnectionStateType.Connected), (m_connection.ClockQuestions, m_connection.State));
        session.Dispatcher.TriggerOnServerClock(new ServerClock { ServerTime = session.ServerTimeMilliseconds + missed, ClientTime = session.UtcTime });
        Assert.Equal(then, m_connection.State);
    }

    [Fact]
    public void A_server_that_lets_the_game_return_and_says_nothing_is_waited_for_once()
    {
        Session session = Race();
        foreach (ConnectionStateType then in new[] { ConnectionStateType.ReconnectWait, ConnectionStateType.Finished })
        {
            session.UtcTime += 9000;
            session.Update();
            Assert.Equal(then, m_connection.State);
            m_connection.Connect(isReconnecting: true);
            m_connection.ReportOpen();
            session.Dispatcher.TriggerOnReconnected(new Reconnected());
        }
    }

    [Fact]
    public void A_server_that_talks_on_and_on_does_not_keep_anybody_from_leaving_a_race_that_never_begins()
    {
        Session session = Join();
        RunTo(session, Session.GameStateType.Loading);
        for (int seconds = 0; seconds <= 120; seconds += 10)
        {
            Assert.Equal(ConnectionStateType.Connected, m_connection.State);
            session.UtcTime += 10_000;
            m_connection.Say(new LoadingProgress { PlayerIndex = 1 }.encode());
            session.Update();
        }
        Assert.Equal(ConnectionStatus.LostPermenantly, m_connection.Status);
    }

    /// <summary>On a busy machine the server answers before the game has come to its next frame.</summary>
    [Fact]
    public void A_server_that_answers_at_once_is_not_left()
    {
        var session = new Session();
        session.Initialise(m_connection);
        session.Start();
        m_connection.ReportOpen();
        session.Update();
        Assert.Equal(ConnectionStateType.Connected, m_connection.State);
        session.Destroy();
    }

    [Theory]
    [InlineData(-5, 0)]
    [InlineData(long.MaxValue, 0)]
    [InlineData(1000, -100_000)]
    public void Impossible_clocks_end_the_session(long serverTime, long clientTimeOffset)
    {
        Session session = Join();
        RunTo(session, Session.GameStateType.Synchronizing);
        Assert.Throws<SessionStateException>(() => session.Dispatcher.TriggerOnServerClock(new ServerClock { ServerTime = serverTime, ClientTime = session.UtcTime + clientTimeOffset }));
    }

    /// <summary>The clock of one race server must not rule the races after it.</summary>
    [Fact]
    public void After_a_race_by_a_young_clock_practice_races_start_as_ever()
    {
        Join().TimeOffsetMs = -90_000_000_000;
        m_game.Start();
        Assert.True(m_game.RunUntil(() => RaceRunner.Session.IsRunning, 30));
        m_game.Frames(60);
        Assert.All(RaceRunner.Racers.Characters, racer => Assert.True(racer.CurrentSpeed > 1 && racer.TrackMovementController.IsRunningState));
    }

    [Theory]
    [InlineData(-3)]
    [InlineData(0)]
    [InlineData(2_000_000_000)]
    public void A_race_of_impossible_length_does_not_begin_and_the_next_one_does(int laps)
    {
        m_game.Start(laps: laps);
        m_game.Frames(5);
        Assert.False(GameFlow.Instance!.RaceFlowInProgress);
        Assert.Null(SessionManager.CurrentSession);
        m_game.Start();
        Assert.True(m_game.RunUntil(() => RaceRunner.Session.IsRunning, 30));
    }

    [Theory]
    [InlineData(-3, 1)]
    [InlineData(3, 9)]
    public void An_invitation_to_an_impossible_race_ends_the_wait_at_once(int laps, int rivalsTeam)
    {
        Assert.ThrowsAny<Exception>(() => Join(laps, rivalsTeam));
        Assert.Equal(ConnectionStateType.Finished, m_connection.State);
    }

    [Fact]
    public void A_driver_whom_only_newer_versions_know_is_shown_as_another_one() => Assert.NotNull(CharacterDefinition.Get(Join().GetPlayer(1)!.CharacterId));

    private void Event_ConnectionQualityChanged(ConnectionStatus status) => m_heard.Add(status);

    private Session Race()
    {
        Session session = Join();
        RunTo(session, Session.GameStateType.Synchronized);
        session.Dispatcher.TriggerOnGameStateStarting(new GameStateStarting { StartingTime = 5100 });
        session.UnscaledTime += 1000;
        session.Update();
        Assert.True(session.IsRunning);
        return session;
    }

    private Session Join(int laps = 3, int rivalsTeam = 1)
    {
        Session session = SessionManager.Instance!.Session ?? new Session();
        session.Initialise(m_connection);
        m_connection.Open();
        var player = new PlayerInformation { SetupType = PlayerSetupType.HumanControlled, TeamMemberStatus = TeamMemberStatus.Dominant, Online = true, IsParticipant = true };
        var rival = new PlayerInformation { SetupType = PlayerSetupType.NetworkControlled, Character = (Characters)5, TeamMemberStatus = TeamMemberStatus.Dominant, TeamId = rivalsTeam, Online = true, IsParticipant = true };
        session.Dispatcher.TriggerOnConnected(new Connected
        {
            PlayerIndexes = [0],
            RaceInformation = new RaceInformation { Type = RaceType.Online, Mode = RaceMode.Team2P, Laps = laps, Track = "dunmere_track_Easy_exported", Players = [player, rival] },
        });
        session.UtcTime += 0;                  // from here on time passes when the test says so
        session.Update();
        return session;
    }

    private static void RunTo(Session session, Session.GameStateType state)
    {
        Session.GameStateType[] way = [Session.GameStateType.Loading, Session.GameStateType.Loaded, Session.GameStateType.Synchronizing, Session.GameStateType.Synchronized, Session.GameStateType.Starting];
        foreach (Session.GameStateType next in way.TakeWhile(next => next <= state))
        {
            switch (next)
            {
                case Session.GameStateType.Loading: session.Dispatcher.TriggerOnGameStateLoading(new GameStateLoading()); break;
                case Session.GameStateType.Loaded: session.TrackLoaded(); break;
                case Session.GameStateType.Synchronizing: session.Dispatcher.TriggerOnGameStateSynchronizing(new GameStateSynchronizing()); break;
                case Session.GameStateType.Synchronized:
                    for (int i = 0; i < 3; i++)
                    {
                        session.Dispatcher.TriggerOnServerClock(new ServerClock { ServerTime = 5000, ClientTime = session.UtcTime });
                    }
                    break;
                default: session.Dispatcher.TriggerOnGameStateStarting(new GameStateStarting { StartingTime = 1_000_000 }); break;
            }
        }
    }
}
