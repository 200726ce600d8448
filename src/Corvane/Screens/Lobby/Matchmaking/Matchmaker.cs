using Corvane.Race.Net;
using StateServerApi;

namespace Corvane.Screens.Lobby;

/// <summary>Searches for races against others: puts the questions of its agent to the state server, and lets the player give up.</summary>
public sealed class Matchmaker : Component
{
    private readonly float m_timeBetweenRequestsSeconds = 1;
    private readonly Selectable m_cancelButton = null!;
    private readonly MatchMakingAgent m_matchmakingAgent = new();
    private string m_debugInfo = "";

    /// <summary>For developers: how far the search is, and what the server says about it.</summary>
    public Bindable<string> DebugState { get; } = new("");

    /// <summary>The button to leave is there and on.</summary>
    public bool CanCancel => m_cancelButton.SceneObject.ActiveSelf && m_cancelButton.Interactable;

    public void Initialise(Action<MatchMakingAgent.SearchEnd> onAbort, MatchmakingMetadata metadata) => m_matchmakingAgent.Initialise(onAbort, metadata);

    public void Uninitialise() => m_matchmakingAgent.Uninitialise();

    public void Action_CancelMatchmaking()
    {
        if (m_matchmakingAgent.CancelMatchmaking())
        {
            m_cancelButton.Interactable = false;
        }
    }

    /// <summary>Lets the player leave from now on.</summary>
    public void CanNowCancel() => m_cancelButton.Interactable = true;

    protected override void Awake()
    {
        m_matchmakingAgent.OnInitialise += OnAgentInitialised;
        m_matchmakingAgent.OnUninitialise += () => (MatchMakingManager.CachedMatchmakingToken, MatchMakingManager.AwaitingMatch) = (0, false);
        m_matchmakingAgent.OnQueryMatchmaking += MatchMakingManager.QueryMatchmakingStatus;
        m_matchmakingAgent.OnQueryCancelling += OnQueryCancelling;
        m_matchmakingAgent.OnReceivedStartRaceResult += OnReceivedRaceResult;
        m_matchmakingAgent.OnReceivedStartRaceSuccess += () => m_cancelButton.SceneObject.SetActive(false);
    }

    protected override void Update()
    {
        if (MatchMakingManager.Debug && SessionManager.Instance.OrNull() is { } sessions)
        {
            DebugState.Value = $"{sessions.GetSessionFlowInfo().DebugStateString}\n{m_debugInfo}";
        }
    }

    protected override void OnDestroy() => m_matchmakingAgent.Uninitialise();

    private void OnAgentInitialised()
    {
        m_matchmakingAgent.TimeBetweenRequestsSeconds = m_timeBetweenRequestsSeconds;
        m_cancelButton.SceneObject.SetActive(true);
        m_cancelButton.Interactable = false;
        (MatchMakingManager.CachedMatchmakingToken, MatchMakingManager.AwaitingMatch) = (0, true);
    }

    private void OnQueryCancelling(Action<bool> callback) => MatchMakingManager.CancelMatchmaking(isFree =>
    {
        m_cancelButton.Interactable = !isFree;
        callback(isFree);
    });

    private void OnReceivedRaceResult(StartRaceResult result) =>
        (MatchMakingManager.CachedMatchmakingToken, m_debugInfo) = (result.MatchmakingToken, result.MatchFound ? m_debugInfo : result.DebugJson ?? "");
}
