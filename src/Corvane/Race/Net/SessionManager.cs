using Corvane.Backend.Player;
using Corvane.Data.Courses;
using RaceServerAPI;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>Starts race sessions, drives them each frame, ends them, and remembers the last one.</summary>
[ExecutionOrder(FrameOrder.Session)]
public sealed class SessionManager : ComponentSingleton<SessionManager>
{
    public const RaceMode DefaultRaceMode = RaceMode.Team2P;

    /// <summary>Comes when a session ends at the end of a race.</summary>
    public event Action? OnSessionEnd;

    /// <summary>The race under way, or null.</summary>
    public static Session? CurrentSession => Instance.OrNull()?.Session;

    /// <summary>The race that the player drove last, or drives now; null before the first one.</summary>
    public static LastRace? LastRace => Instance?.m_lastRace;

    /// <summary>Whether the player's team has won the race that was driven last.</summary>
    public static bool LocalTeamWonPreviousRace => LastRace is { HasTeamWon: true };

    /// <summary>What home has to tell of the last race; null before the first one.</summary>
    public static SessionResultsCache? CachedSessionResults => LastRace?.Results;

    /// <summary>How far the last race has moved the player's counters; null before the first one.</summary>
    public static CounterCache? LastRaceCounters => LastRace?.Counters;

    /// <summary>Whether a computer driver takes the player's place in the race under way.</summary>
    public static bool PlayerIsAI { get; private set; }

    public Session? Session { get; private set; }

    /// <summary>Where the player waits for others before a race, or null.</summary>
    public Lobby? Lobby { get; private set; }

    /// <summary>The race on a server to which the player was sent last, and the token that opened it. They stay when the session has ended.</summary>
    public string CurrentRaceId { get; private set; } = "";

    public string CurrentMatchmakingToken { get; private set; } = "";

    private SessionFlowInfo m_sessionFlowInfo = SessionFlowInfo.Idle;
    private LastRace? m_lastRace;

    /// <summary>Notes how far the search for a race has come; null when it has ended.</summary>
    public void OnStartRaceResult(StartRaceResult? result) => m_sessionFlowInfo = result switch
    {
        null => SessionFlowInfo.Idle,
        { Success: true } => m_sessionFlowInfo with { DebugStateString = "Race Server Connect" },
        { MatchFound: true } => m_sessionFlowInfo with { DebugStateString = "Match Found, Waiting for confirmation.", MatchAckCount = result.MatchAckCount },
        _ => m_sessionFlowInfo with { DebugStateString = $"Searching for players. Waiting: {result.MatchPlayersWaiting}", MatchPlayersWaiting = result.MatchPlayersWaiting },
    };

    /// <summary>Where the player is on the way from the search into the race.</summary>
    public SessionFlowInfo GetSessionFlowInfo() => Session?.GameState switch
    {
        null or Session.GameStateType.Finished => m_sessionFlowInfo,
        Session.GameStateType.Loading => new SessionFlowInfo("Loading"),
        Session.GameStateType.Connected => new SessionFlowInfo($"Race Waiting For Players. Present: {Session.NumOnlinePlayers}"),
        _ => new SessionFlowInfo(""),
    };

    /// <summary>Begins a race without a server: it is in the state <see cref="Session.GameStateType.Loading"/> when this returns.</summary>
    public void StartLocalSession(LocalSetupData setupData)
    {
        EndSession(endOfRace: false);
        PlayerIsAI = !setupData.IncludeLocalPlayer;
        Session = new Session();
        Session.Initialise(new ConnectionLocal(setupData, Session.Dispatcher), hostTier: setupData.HostTier);
        TrackDefinition track = setupData.TrackDefinition.Clone();
        track.LapCount = setupData.Laps;
        Session.SetTrackDefinition(track);
        Session.Start();
    }

    /// <summary>Begins a race on a server, to which the player was sent with a token.</summary>
    public void StartSessionWithMatchMakingToken(string raceId, string token, string url, Tiers hostTier)
    {
        EndSession(endOfRace: false);
        PlayerIsAI = false;
        Session = new Session();
        (CurrentRaceId, CurrentMatchmakingToken) = (raceId, token);
        Session.Initialise(new ConnectionWebSocket(url), CurrentRaceId, CurrentMatchmakingToken, hostTier);
        Session.Start();
    }

    /// <summary>Asks a server for its open lobbies, of which <see cref="JoinLobbyInSession"/> then joins one.</summary>
    public void StartSessionJoinLobby(Action<LobbyList> onLobbyList, string url)
    {
        Lobby lobby = ReplaceLobby(Lobby.LobbyType.JoinLobby);
        lobby.OnLobbyList += onLobbyList;
        lobby.Start(new ConnectionWebSocket(url));
    }

    /// <summary>Opens a lobby of the player's own.</summary>
    public void StartSessionCreateLobby(string track, string url)
    {
        Lobby lobby = ReplaceLobby(Lobby.LobbyType.CreateLobby);
        lobby.CreateRoomTrack = track;
        lobby.Start(new ConnectionWebSocket(url));
    }

    public void JoinLobbyInSession(string roomId) => Lobby?.LobbyJoin(roomId);

    public void LeaveLobby()
    {
        Lobby?.Destroy();
        Lobby = null;
    }

    /// <summary>Ends the current session, if there is one.</summary>
    public void EndSession(bool endOfRace)
    {
        if (Session is not { } session)
        {
            return;
        }
        session.CurrentRunData.RunHasEnded = true;
        if (endOfRace)
        {
            OnSessionEnd?.Invoke();
        }
        try
        {
            session.Destroy();
        }
        finally
        {
            Session = null;
        }
    }

    /// <summary>Makes a race the last one. Those of sessions are remembered by themselves.</summary>
    public void RememberRace(LastRace race) => m_lastRace = race;

    /// <summary>Records all who are not through at the end of the race, the best placed first.</summary>
    public void SetRunFinishedStats()
    {
        foreach (SessionPlayer player in Session!.Players.Where(player => player.IsParticipant && !Session.CurrentRunData.HasFinishData(player.Index)).OrderBy(player => player.FinalPosition).ToArray())
        {
            Session.ReceivePlayerFinished(player.Index, player.FinalTime, !player.DidNotFinish);
        }
    }

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest(EventNames.OnEnterRunning, this);
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        base.OnDestroy();
    }

    protected override void Update()
    {
        Session?.Update();
        Lobby?.Update();
    }

    protected override void OnApplicationPause(bool paused)
    {
        if (paused)
        {
            Session?.Connection.SendPing(appPause: true);
        }
    }

    protected override void OnApplicationQuit()
    {
        EndSession(endOfRace: false);
        Lobby?.Destroy();
    }

    private void Event_OnEnterRunning()
    {
        if (Session is { LocalPlayer: { } player } session)
        {
            RememberRace(new LastRace(session.CurrentRunData, player.CharacterId, PlayerStateManager.Instance!.LocalPlayerState, session.Players.Where(mate => mate.IsFriendlySupportive).Select(mate => mate.CharacterId))
            {
                Id = session.RaceId,
                Type = session.RaceType,
                Mode = session.RaceMode,
                StartTime = session.StartTimeMilliseconds,
                IsOnServer = !session.IsLocalConnection,
            });
        }
    }

    private Lobby ReplaceLobby(Lobby.LobbyType type)
    {
        EndSession(endOfRace: false);
        Lobby?.Destroy();
        Lobby = new Lobby(type);
        Lobby.OnLobbyGameStartData += start => StartSessionWithMatchMakingToken(start.RaceId ?? "", start.Token ?? "", start.Host ?? "", start.HostTier);
        return Lobby;
    }
}
