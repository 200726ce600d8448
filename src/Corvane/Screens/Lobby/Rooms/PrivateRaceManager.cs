using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Localisation;
using Corvane.Race.Net;
using Protocol;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>
/// The game's only way to the rooms in which friends meet. One request is under way at a time; one that waits makes room for a newer one with the
/// same id. Each calls back exactly once, with whether it worked and the room as it is then.
/// </summary>
public sealed class PrivateRaceManager : ISystem
{
    private readonly List<RequestItem> m_requestQueue = [];
    private readonly PrivateRaceDebug m_debug;
    private RequestItem? m_current;
    private double m_currentSince;

    public PrivateRaceManager()
    {
        (Agent, m_debug) = (new PrivateRaceAgent(this), new PrivateRaceDebug(Cache));
        ProcessManager.SubscribeToAction(this, SystemAction.Initialise, _ => Start());
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ => Stop());
        ProcessManager.SubscribeToAction(this, SystemAction.AppShutdown, _ => TellLeaving());
    }

    /// <summary>Comes when a request was added or answered, with the number of those that are not.</summary>
    public event Action<int>? OnRequestInProcessCountChanged;

    public PrivateRaceCache Cache { get; } = new();

    public PrivateRaceAgent Agent { get; }

    /// <summary>How friends race in the next room that the player opens.</summary>
    public RaceMode UIRaceMode { get; set; } = RaceMode.Team2P;

    public int RequestInProcessCount => m_requestQueue.Count + (m_current is null ? 0 : 1);

    /// <summary>Seconds for which the server has left a request unanswered; 0 while nobody waits for it.</summary>
    public double SecondsWithoutAnswer => m_current is null ? 0 : Time.UnscaledNow - m_currentSince;

    private static string? PlayerName => PlayerStateManager.Instance!.LocalPlayerState.PlayerName is var name && name == StringTable.GetString(Strings.LABEL_GENERIC_NAME_YOU) ? null : name;

    private string Code => Cache.Lobby?.Code ?? "";

    public void CreateLobby(RaceMode mode, Action<bool, PrivateLobby?>? callback = null) =>
        Ask(Endpoints.PrivateRaceCreateLobby, "", new CreatePrivateLobbyRequest { ApiVersion = RaceVersion.Current, PlayerName = PlayerName, RaceMode = mode }, callback);

    public void JoinLobby(string code, Action<bool, PrivateLobby?>? callback = null) =>
        Ask(Endpoints.PrivateRaceJoinLobby, code, new JoinPrivateLobbyRequest { LobbyCode = code, ApiVersion = RaceVersion.Current, PlayerName = PlayerName }, callback);

    /// <summary>Seats a computer driver. Free seats are a computer's in any case.</summary>
    public void AddPlayerBot(Action<bool, PrivateLobby?>? callback = null) =>
        Ask(Endpoints.PrivateRaceJoinLobby, Code, new JoinPrivateLobbyRequest { LobbyCode = Code, ApiVersion = RaceVersion.Current, Bot = true }, callback);

    /// <summary>Changes what the setup names, and leaves all else.</summary>
    public void UpdateRaceSetup(PrivateLobbyRaceSetup setup, Action<bool, PrivateLobby?>? callback = null, string? requestId = null) =>
        Ask(Endpoints.PrivateRaceUpdateRaceSetup, Code, new UpdatePrivateLobbyRaceSetupRequest { LobbyCode = Code, RaceSetup = setup }, callback, requestId);

    /// <summary>The same for the sets of a player.</summary>
    public void UpdatePlayerSetup(PrivateLobbyPlayerSetup setup, Action<bool, PrivateLobby?>? callback = null, string? requestId = null) =>
        Ask(Endpoints.PrivateRaceUpdatePlayerSetup, Code, new UpdatePrivateLobbyPlayerSetupRequest { LobbyCode = Code, PlayerSetup = setup }, callback, requestId);

    public void PollLobby(Action<bool, PrivateLobby?>? callback = null) => Ask(Endpoints.PrivateRacePollLobby, Code, new PrivateLobbyRequest { LobbyCode = Code }, callback);

    public void KickPlayer(long player, Action<bool, PrivateLobby?>? callback = null) =>
        Ask(Endpoints.PrivateRaceKickPlayer, Code, new KickPlayerFromPrivateLobbyRequest { LobbyCode = Code, PlayerId = player }, callback);

    public void ReadyToRace(bool ready, Action<bool, PrivateLobby?>? callback = null) =>
        Ask(Endpoints.PrivateRaceReadyToRace, Code, new ReadyForPrivateRaceRequest { LobbyCode = Code, Ready = ready }, callback, nameof(ReadyToRace));

    public void QueueRace(Action<bool, PrivateLobby?>? callback = null) => Ask(Endpoints.PrivateRaceQueueRace, Code, new PrivateLobbyRequest { LobbyCode = Code }, callback);

    /// <summary>Asks where the race is. The callback gets the whole answer; null when there was none.</summary>
    public void AcknowledgeRace(Action<Result?> callback) =>
        Queue(new RequestItem(null, Endpoints.PrivateRaceAcknowledgeRace, Code, new AcknowledgePrivateRaceRequest { LobbyCode = Code, Pings = ServerLatency.Instance.OrNull()?.Pings ?? [] }, callback));

    public void FetchPlayerDetails(long[] players, Action<bool, PrivateLobby?>? callback = null) =>
        Ask(Endpoints.PrivateRaceFetchPlayerDetails, Code, new FetchPrivateLobbyPlayerDetailsRequest { LobbyCode = Code, PlayerIds = players }, callback, nameof(FetchPlayerDetails));

    public void FinishRace(Action<bool, PrivateLobby?>? callback = null) => Ask(Endpoints.PrivateRaceFinishRace, Code, new PrivateLobbyRequest { LobbyCode = Code }, callback);

    public void Rematch(bool accept, Action<bool, PrivateLobby?>? callback = null) =>
        Ask(Endpoints.PrivateRaceRematch, Code, new RematchPrivateRaceRequest { LobbyCode = Code, Accept = accept }, callback);

    /// <summary>Takes the player out of the room at once. The server is told, and nobody waits for what it says.</summary>
    public void LeaveLobby()
    {
        if (Cache.Lobby is not null)
        {
            TellLeaving();
            Agent.LoseLobby();
        }
    }

    /// <summary>Drops what still waits, and says so to whoever asked.</summary>
    public void ClearRequestQueue()
    {
        RequestItem[] dropped = [.. m_requestQueue];
        m_requestQueue.Clear();
        Array.ForEach(dropped, static item => item.Answered(null));
        OnRequestInProcessCountChanged?.Invoke(RequestInProcessCount);
    }

    /// <summary>It does not wait behind other requests: the game may end with this frame.</summary>
    private void TellLeaving()
    {
        if (Cache.Lobby is { } left && EndpointManager.TryGetEndPoint(Endpoints.PrivateRaceLeaveLobby, out Uri? address))
        {
            byte[] message = new PrivateLobbyRequest { LobbyCode = left.Code }.encode();
            RESTClient.Send(new Request(address, message, RESTClient.AccessToken, Endpoint: Endpoints.PrivateRaceLeaveLobby), static (_, _) => { });
        }
    }

    private void Start()
    {
        QXDeveloperDiagnostics.AddHandler(m_debug.Report);
        Agent.Start();
    }

    private void Stop()
    {
        QXDeveloperDiagnostics.RemoveHandler(m_debug.Report);
        Agent.Stop();
        ClearRequestQueue();
    }

    private void Ask(Endpoints endpoint, string code, EncodableMessage message, Action<bool, PrivateLobby?>? callback, string? requestId = null) =>
        Queue(new RequestItem(requestId, endpoint, code, message, result =>
            callback?.Invoke(result is { Error: null, PrivateLobbyResult: not null } && Cache.Lobby is not null, Cache.Lobby)));

    private void Queue(RequestItem item)
    {
        int place = item.Id is null ? -1 : m_requestQueue.FindIndex(waiting => waiting.Id == item.Id);
        if (place >= 0)
        {
            RequestItem replaced = m_requestQueue[place];
            m_requestQueue[place] = item;
            replaced.Answered(null);
            return;
        }
        m_requestQueue.Add(item);
        OnRequestInProcessCountChanged?.Invoke(RequestInProcessCount);
        SendNext();
    }

    private void SendNext()
    {
        if (m_current is not null || m_requestQueue.Count == 0)
        {
            return;
        }
        RequestItem item = m_current = m_requestQueue[0];
        m_currentSince = Time.UnscaledNow;
        m_requestQueue.RemoveAt(0);
        if (Agent.Allows(item.Endpoint, item.Code))
        {
            RESTQueue.PostWithAuthorization(item.Endpoint, item.Message, RESTDispatch.CreateBinaryResponseHandler((_, result) => OnAnswer(item, result)));
        }
        else
        {
            OnAnswer(item, null);
        }
    }

    /// <summary>The room is up to date before whoever asked hears of it. What that makes the game ask for comes a moment later.</summary>
    private void OnAnswer(RequestItem item, Result? result)
    {
        Agent.React(item.Endpoint, item.Code, result);
        item.Answered(result);
        Engine.Dispatcher.AddTask(() =>
        {
            m_current = null;
            OnRequestInProcessCountChanged?.Invoke(RequestInProcessCount);
            SendNext();
        });
    }

    private sealed record RequestItem(string? Id, Endpoints Endpoint, string Code, EncodableMessage Message, Action<Result?> Answered);
}
