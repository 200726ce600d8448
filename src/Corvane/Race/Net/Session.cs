using Corvane.Data.Courses;
using Corvane.Data.Racing;
using Corvane.Race.Simulation;
using RaceServerAPI;
using Tarvo.Enums;
using NetworkBuffer = Protocol.NetworkBuffer;

namespace Corvane.Race.Net;

/// <summary>
/// This device's view of one race on the race server. This file leads it through its states; the others hold its clock, its messages,
/// its players, and what it does when the connection fails.
/// </summary>
public sealed partial class Session : Singleton<Session>
{
    /// <summary>Each lap costs memory while a race loads, so a wrong number from outside must not decide alone.</summary>
    private const int MostLaps = 50;

    private ConnectionBase m_connection = null!;
    private GameplayModifier[] m_gameplayModifiers = [];
    private bool m_connectedToRace;

    /// <summary>What this device did in a race, in its order: a state is never entered twice.</summary>
    public enum GameStateType { Initial, Connected, Loading, Loaded, Synchronizing, Synchronized, Starting, Running, Finished }

    /// <summary>Turns the server's messages into events; a local connection raises them directly.</summary>
    public RaceServerAPI.Dispatcher Dispatcher { get; } = new();

    public ConnectionBase Connection => m_connection;

    /// <summary>Whether the race runs on this device alone.</summary>
    public bool IsLocalConnection { get; private set; }

    public GameStateType GameState { get; private set => (field, m_stateEntered) = (value, m_utcTime); }

    public bool IsRunning => GameState == GameStateType.Running;

    public string RaceId { get; private set; } = "";

    public string Token { get; private set; } = "";

    /// <summary>The tier of whoever opened the race.</summary>
    public Tiers HostTier { get; private set; }

    public RaceType RaceType { get; private set; }

    public RaceMode RaceMode { get; private set; }

    public IReadOnlyList<GameplayModifier> GameplayModifiers => m_gameplayModifiers;

    public TrackDefinition? Track { get; private set; }

    /// <summary>The record of this race on this device.</summary>
    public RunData CurrentRunData { get; private set; } = new();

    /// <summary>Set once the whole race is over.</summary>
    public bool RaceFinishConfirmed { get; private set; }

    /// <summary>Whether a lost connection is worth waiting for.</summary>
    public bool CanReconnect => GameState is >= GameStateType.Loading and <= GameStateType.Running;

    /// <summary>Gives the session its connection and what it needs to log in.</summary>
    public void Initialise(ConnectionBase connection, string raceId = "", string token = "", Tiers hostTier = default)
    {
        ListenToDispatcher();
        (RaceId, Token, HostTier) = (raceId, token, hostTier);
        m_connection = connection;
        ListenToConnection();
        connection.Initialise();
        IsLocalConnection = connection is ConnectionLocal;
    }

    /// <summary>Sets the track, with the laps of the race, before the server names one.</summary>
    public void SetTrackDefinition(TrackDefinition track) => Track = track;

    public void Start() => m_connection.Connect(isReconnecting: false);

    /// <summary>The session's work in each frame.</summary>
    public void Update()
    {
        SampleClocks();
        m_connection.UpdateConnection();
        WatchServer();
        WatchForSleep();
        if (IsRunning)
        {
            UpdateRunningTime();
        }
        else if (GameState == GameStateType.Starting && ServerTimeMilliseconds >= StartTimeMilliseconds)
        {
            m_connection.SendMessage(Started.GetEncodingInstance());                    // before anything that the start itself brings about
            m_lastHeard = m_utcTime;                                                    // a server has nothing to say during the countdown
            Enter(GameStateType.Starting, GameStateType.Running, "tried to run");
        }
    }

    /// <summary>The race scene is there; an error in any state but <see cref="GameStateType.Loading"/>.</summary>
    public void TrackLoaded()
    {
        Enter(GameStateType.Loading, GameStateType.Loaded, "tried to load");
        SendLoaded();
    }

    /// <summary>Brings the start forward, which only a race without a server can do.</summary>
    public void StartWithin(long milliseconds)
    {
        if (IsLocalConnection && GameState == GameStateType.Starting)
        {
            StartTimeMilliseconds = Math.Min(StartTimeMilliseconds, FixedServerTimeMilliseconds + milliseconds);
        }
    }

    /// <summary>Marks the race as over when the player leaves it.</summary>
    public void FlagRaceAsComplete() => CurrentRunData.HasFullRaceFinished = RaceFinishConfirmed = true;

    /// <summary>Ends the session and its connection, and whatever still waits for them.</summary>
    public void Destroy()
    {
        StopReconnectTimeout();
        CurrentRunData.ResetStatValues();
        QXOutput.Breadcrumb("Race:Session Destroy Queued");
        m_connection.ReleaseListeners();
        m_connection.Destroy(abnormal: false);
        if (Instance == this)
        {
            ResetInstance();
        }
    }

    private void ListenToDispatcher()
    {
        Dispatcher.OnConnected += Dispatcher_OnConnected;
        Dispatcher.OnClientConnected += Dispatcher_OnClientConnected;
        Dispatcher.OnClientDisconnected += message => PlayerAt(message.PlayerIndex).WentOffline();
        Dispatcher.OnReconnected += _ => Dispatcher_OnReconnected();
        Dispatcher.OnLoadingProgress += message => PlayerAt(message.PlayerIndex).SetLoadProgress(message.Progress);
        Dispatcher.OnServerClock += Dispatcher_OnServerClock;
        Dispatcher.OnGameStateLoading += _ => Enter(GameStateType.Connected, GameStateType.Loading, "tried to load");
        Dispatcher.OnGameStateSynchronizing += _ => Dispatcher_OnGameStateSynchronizing();
        Dispatcher.OnGameStateStarting += Dispatcher_OnGameStateStarting;
        Dispatcher.OnGameStateRunning += Dispatcher_OnGameStateRunning;
        Dispatcher.OnGameStateRunningUpdated += Dispatcher_OnGameStateRunningUpdated;
        Dispatcher.OnGameStateFinished += Dispatcher_OnGameStateFinished;
        Dispatcher.OnRunningServerUpdate += Dispatcher_OnRunningServerUpdate;
        Dispatcher.OnRunningServerResynchronise += Dispatcher_OnRunningServerResynchronise;
        Dispatcher.OnDispatchError += Dispatcher_OnDispatchError;
    }

    private void Dispatcher_OnConnected(Connected connected)
    {
        if (GameState != GameStateType.Initial)
        {
            Refuse("tried to connect to", !m_connectedToRace);
            return;
        }
        RaceInformation race = connected.RaceInformation!;
        (RaceId, RaceType, RaceMode) = (connected.RaceId ?? "", race.Type, race.Mode);
        m_gameplayModifiers = [.. race.GameplayModifiers ?? []];
        m_connectedToRace = true;
        try
        {
            TakeTrack(race);
            TakePlayers(race, connected.PlayerIndexes![0]);
        }
        catch (Exception failure) when (!IsLocalConnection)
        {
            m_connection.Drop($"There is no such race: {failure.Message}");
            throw;
        }
        GameState = GameStateType.Connected;
    }

    private void TakeTrack(RaceInformation race)
    {
        Track ??= TrackDefinition.Get(race.Track ?? "")?.Clone() ?? throw new InvalidDataException($"There is no track '{race.Track}'");
        Track.LapCount = RaceType switch
        {
            RaceType.Online or RaceType.Private => race.Laps,
            RaceType.FTUE => RaceTypeDefinition.Get(RaceType.FTUE)?.LapsMin ?? Track.LapCount,
            _ => Track.LapCount,
        };
        if (Track.LapCount is < 1 or > MostLaps)
        {
            throw new InvalidDataException($"There is no race of {Track.LapCount} laps");
        }
    }

    private void Dispatcher_OnGameStateStarting(GameStateStarting starting)
    {
        Refuse("tried to start", GameState != GameStateType.Synchronized);
        StartTimeMilliseconds = starting.StartingTime;
        Enter(GameStateType.Synchronized, GameStateType.Starting, "tried to start");
    }

    private void Dispatcher_OnGameStateRunning(GameStateRunning running)
    {
        Refuse("tried to run", GameState is not (GameStateType.Starting or GameStateType.Running));
        ResetPingStatistics();
        EndTimeMilliseconds = running.EndingTime;
    }

    private void Dispatcher_OnGameStateRunningUpdated(GameStateRunningUpdated updated)
    {
        EndTimeMilliseconds = updated.EndingTime;
        QXOutput.Breadcrumb("Race:OnUpdateRunning");
    }

    private void Dispatcher_OnGameStateFinished(GameStateFinished finished)
    {
        if (!finished.Aborted)
        {
            Refuse("tried to finish", !IsRunning);
            ApplyResults(finished.PlayerResults ?? []);
        }
        GameState = GameStateType.Finished;
        FlagRaceAsComplete();
        QXEventDispatch.GenerateEvent(EventNames.OnEnterFullRaceFinished);
        QXOutput.Breadcrumb("Race:OnEnterFullRaceFinished");
    }

    private void Dispatcher_OnDispatchError(Exception failure, int type, ref NetworkBuffer buffer)
    {
        QXOutput.LogError($"Dispatcher Type: {type}, Error = {failure}");
        if (failure is SessionStateException || GameState < GameStateType.Loading)
        {
            m_connection.SendMessage(OutOfSync.GetEncodingInstance(), () => m_connection.Destroy(abnormal: true));
        }
    }

    /// <summary>Goes on to the next state and tells the game; any other state than the one before it is a failure.</summary>
    private void Enter(GameStateType from, GameStateType to, string verb)
    {
        Refuse(verb, GameState != from);
        GameState = to;
        string step = "OnEnter" + to;
        QXEventDispatch.GenerateEvent(step);
        QXOutput.Breadcrumb("Race:" + step);
    }

    private void Refuse(string verb, bool isWrong)
    {
        if (isWrong)
        {
            throw new SessionStateException($"Client {verb} race in a wrong state | Client state = {GameState}");
        }
    }
}
