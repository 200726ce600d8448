using Corvane.Data;
using RaceServerAPI;
using Tarvo.Enums;
using NetworkBuffer = Protocol.NetworkBuffer;

namespace Corvane.Race.Net;

/// <summary>This device's view of one race on the race server: its states, its clock and its players.</summary>
public sealed class Session
{
    private const int MaxSynchronizations = 3;
    private const long HeartBeatIntervalMs = 5000;

    /// <summary>Server time minus this device's time; it stays from one session to the next.</summary>
    private static double s_serverTimeOffsetSeconds;

    private readonly List<double> m_offsetSamples = [];
    private SessionPlayer[] m_players = [];
    private ConnectionBase? m_connection;
    private bool m_connectedToRace;
    private bool m_isSynchronizing;
    private long m_heartBeatLastSentMs;

    public Session()
    {
        Dispatcher.OnConnected += Dispatcher_OnConnected;
        Dispatcher.OnGameStateLoading += _ => Enter(GameStateType.Connected, GameStateType.Loading, "load");
        Dispatcher.OnGameStateSynchronizing += _ => BeginSynchronizing();
        Dispatcher.OnServerClock += Dispatcher_OnServerClock;
        Dispatcher.OnGameStateStarting += Dispatcher_OnGameStateStarting;
        Dispatcher.OnGameStateFinished += Dispatcher_OnGameStateFinished;
        Dispatcher.OnDispatchError += Dispatcher_OnDispatchError;
    }

    public enum GameStateType { Initial, Connected, Loading, Loaded, Synchronizing, Synchronized, Starting, Running, Finished }

    /// <summary>Turns the server's messages into events; a local connection raises them directly.</summary>
    public RaceServerAPI.Dispatcher Dispatcher { get; } = new();

    public GameStateType GameState { get; private set; }

    public RaceType RaceType { get; private set; }

    public RaceMode RaceMode { get; private set; }

    public TrackDefinition? Track { get; private set; }

    /// <summary>The session index of the player on this device.</summary>
    public int PlayerIndex { get; private set; }

    public IReadOnlyList<SessionPlayer> Players => m_players;

    public SessionPlayer? LocalPlayer => GetPlayer(PlayerIndex);

    /// <summary>The race clock at the start; 0 before it is known.</summary>
    public long StartTimeMilliseconds { get; private set; }

    /// <summary>Race time, which stands still in a pause.</summary>
    public long RunningTimeMilliseconds { get; private set; }

    public bool IsRunning => GameState == GameStateType.Running;

    /// <summary>The race clock.</summary>
    public long FixedServerTimeMilliseconds => (long)((SystemTimeSeconds + s_serverTimeOffsetSeconds) * 1000);

    /// <summary>Races without a server run on the game's own time, which pauses with it.</summary>
    private static double SystemTimeSeconds => Time.Now;

    /// <summary>Sets the track before the server names one.</summary>
    public void SetTrackDefinition(TrackDefinition track) => Track = track.Clone();

    public void Start(ConnectionBase connection)
    {
        m_connection = connection;
        connection.OnConnectionClosed += (_, _) => QXEventDispatch.GenerateEvent("OnSessionDisconnectRecieved");
        connection.DoConnect();
    }

    /// <summary>The session's work in each frame.</summary>
    public void Update()
    {
        if (GameState == GameStateType.Starting && FixedServerTimeMilliseconds >= StartTimeMilliseconds)
        {
            GameState = GameStateType.Running;
            QXEventDispatch.GenerateEvent("OnEnterRunning");
            m_connection!.DoSendMessage(Started.GetEncodingInstance());
        }
        else if (IsRunning)
        {
            RunningTimeMilliseconds += (long)Math.Round(Time.Delta * 1000.0);
            if (RunningTimeMilliseconds - m_heartBeatLastSentMs > HeartBeatIntervalMs)
            {
                m_heartBeatLastSentMs = RunningTimeMilliseconds;
                Heartbeat heartbeat = Heartbeat.GetEncodingInstance();
                (heartbeat.PlayerIndex, heartbeat.RaceTimeMS) = (PlayerIndex, RunningTimeMilliseconds);
                m_connection!.DoSendMessage(heartbeat);
            }
        }
    }

    /// <summary>The race scene is there.</summary>
    public void TrackLoaded()
    {
        Enter(GameStateType.Loading, GameStateType.Loaded, "load");
        m_connection!.DoSendMessage(Loaded.GetEncodingInstance());
    }

    /// <summary>A racer of this device has crossed the finish line for the last time.</summary>
    public void PlayerFinished(int sessionIndex, long finalTimeMilliseconds)
    {
        GetPlayer(sessionIndex)!.SetResult(-1, finalTimeMilliseconds);
        Finished finished = Finished.GetEncodingInstance();
        (finished.PlayerIndex, finished.RaceTimeMS) = (sessionIndex, finalTimeMilliseconds);
        m_connection!.DoSendMessage(finished);
    }

    /// <summary>The server has recorded a racer's finish.</summary>
    public void ReceivePlayerFinished(int sessionIndex) => QXEventDispatch.GenerateEvent("OnRacerFinishedRace", sessionIndex);

    public SessionPlayer? GetPlayer(int index) => index >= 0 && index < m_players.Length ? m_players[index] : null;

    /// <summary>Ends the session and its connection.</summary>
    public void Destroy() => m_connection?.Destroy();

    private void Dispatcher_OnConnected(Connected connected)
    {
        if (GameState != GameStateType.Initial)
        {
            Refuse("connect", !m_connectedToRace);
            return;
        }
        RaceInformation race = connected.RaceInformation!;
        (RaceType, RaceMode, m_connectedToRace) = (race.Type, race.Mode, true);
        PlayerIndex = connected.PlayerIndexes![0];
        PlayerInformation?[] players = race.Players!;
        Team localTeam = new SessionPlayer(PlayerIndex, players[PlayerIndex]!, null).TeamID;
        m_players = [.. players.Select((info, i) => new SessionPlayer(i, info!, i == PlayerIndex ? null : localTeam))];
        GameState = GameStateType.Connected;
    }

    private void BeginSynchronizing()
    {
        Enter(GameStateType.Loaded, GameStateType.Synchronizing, "synchronise");
        m_offsetSamples.Clear();
        m_isSynchronizing = true;
        SendClock();
    }

    private void SendClock()
    {
        ClientClock clock = ClientClock.GetEncodingInstance();
        clock.ClientTime = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
        m_connection!.DoSendMessage(clock);
    }

    /// <summary>Three answers make the clock: half the way there and back is taken off each.</summary>
    private void Dispatcher_OnServerClock(ServerClock clock)
    {
        if (!m_isSynchronizing)
        {
            return;
        }
        long delay = (DateTimeOffset.UtcNow.ToUnixTimeMilliseconds() - clock.ClientTime) / 2;
        m_offsetSamples.Add(((clock.ServerTime + delay) * 0.001) - SystemTimeSeconds);
        if (m_offsetSamples.Count < MaxSynchronizations)
        {
            SendClock();
            return;
        }
        m_isSynchronizing = false;
        m_offsetSamples.Sort();
        s_serverTimeOffsetSeconds = Math.Truncate(m_offsetSamples[MaxSynchronizations / 2] * 1000) * 0.001;
        Enter(GameStateType.Synchronizing, GameStateType.Synchronized, "finish synchronising");
        m_connection!.DoSendMessage(Synchronized.GetEncodingInstance());
    }

    private void Dispatcher_OnGameStateStarting(GameStateStarting starting)
    {
        StartTimeMilliseconds = starting.StartingTime;
        Enter(GameStateType.Synchronized, GameStateType.Starting, "start");
    }

    private void Dispatcher_OnGameStateFinished(GameStateFinished finished)
    {
        if (!finished.Aborted)
        {
            Refuse("finish", GameState != GameStateType.Running);
            for (int i = 0; i < finished.PlayerResults!.Length; i++)
            {
                PlayerResult result = finished.PlayerResults[i]!;
                m_players[i].SetResult(result.Position, result.Time, result.Dnf);
            }
        }
        GameState = GameStateType.Finished;
        QXEventDispatch.GenerateEvent("OnEnterFullRaceFinished");
    }

    private void Dispatcher_OnDispatchError(Exception failure, int type, ref NetworkBuffer buffer)
    {
        QXOutput.LogError($"Dispatcher Type: {type}, Error = {failure}");
        if (failure is SessionStateException)
        {
            m_connection!.DoSendMessage(OutOfSync.GetEncodingInstance(), () => m_connection.DoClose(1006, "Session being destroyed"));
        }
    }

    /// <summary>Goes on to the next state and tells the game; any other state than the one before it is a failure.</summary>
    private void Enter(GameStateType from, GameStateType to, string verb)
    {
        Refuse(verb, GameState != from);
        GameState = to;
        QXEventDispatch.GenerateEvent("OnEnter" + to);
    }

    private void Refuse(string verb, bool isWrong)
    {
        if (isWrong)
        {
            throw new SessionStateException($"Client tried to {verb} race in a wrong state | Client state = {GameState}");
        }
    }
}
