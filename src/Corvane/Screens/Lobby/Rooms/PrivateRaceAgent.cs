using System.Collections;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>
/// Takes the player from the room into each race and back. It keeps asking how things are; when all are ready it counts down, opens the race if the
/// player is the host, goes there, and afterwards tells who wants another one.
/// </summary>
public sealed partial class PrivateRaceAgent
{
    private const double LobbyPollIntervalSec = 1, RematchIntervalSec = 1, DefaultRequestIntervalSec = 2;

    /// <summary>Seconds without an answer after which the player hears of it.</summary>
    private const double LongestSilenceSec = 4;

    private readonly PrivateRaceManager m_raceManager;
    private readonly MatchMakingAgent m_matchmakingAgent = new();
    private readonly StateMachine<State> m_agentStateMachine;
    private Routine? m_agentUpdateRoutine;

    /// <summary>When the last request of the agent's own left, and whether it was answered.</summary>
    private double m_lastRequestTimeSec;
    private bool m_canSendNextRequest = true;

    /// <summary>What the last visit to the room said counts only once it was asked how things are.</summary>
    private bool m_lobbyFetchingRequired;

    /// <summary>The race that this game went to last: it goes to none twice.</summary>
    private string m_lastAcknowledgedRaceId = "";

    /// <summary>The game connects to the race and waits for the order to load it.</summary>
    private bool m_isGoingToRace;
    private double m_countdownStartTimeSec = -1;
    private bool m_isServerSilent;

    public PrivateRaceAgent(PrivateRaceManager raceManager)
    {
        m_raceManager = raceManager;
        m_agentStateMachine = new StateMachine<State>(this);
        m_matchmakingAgent.OnQueryMatchmaking += (answered, _) => m_raceManager.AcknowledgeRace(answered);
        m_matchmakingAgent.OnReceivedStartRaceSuccess += () => (m_isGoingToRace, m_lastAcknowledgedRaceId) = (true, Lobby?.RaceId ?? "");
    }

    /// <summary>Comes when the countdown begins, changes its second or ends.</summary>
    public event Action? OnCountdownChanged;

    private enum State { Idle, PollingLobby, QueuingRace, AcknowledgingRace, Racing, FinishingRace, Rematching }

    /// <summary>The seconds that are left until the race begins; -1 while somebody is not ready.</summary>
    public int Countdown { get; private set; } = -1;

    /// <summary>Seconds are counted for a race, or have just been: it takes a moment until the room hears that it begins.</summary>
    public bool IsRaceDue => Countdown >= 0 && Time.UnscaledNow - m_countdownStartTimeSec < GlobalSettingsManager.RaceStartCountdownSeconds + LongestSilenceSec;

    /// <summary>The player's answer to whether there is to be another race.</summary>
    public bool WantsRematch { get; set; }

    /// <summary>The room's race as the player drove it; null for one that was missed.</summary>
    public LastRace? Race => SessionManager.LastRace is { Type: RaceType.Private } race && race.Id == Lobby?.RaceId ? race : null;

    /// <summary>The room's last race has ended for everybody, and what it has brought is known. Now friends talk about another one.</summary>
    public bool IsRaceOver => Lobby?.Status == PrivateLobbyStatus.RaceActive && Race is { IsComplete: true };

    private PrivateLobby? Lobby => m_raceManager.Cache.Lobby;

    private PrivateLobbyPlayerStatus LocalStatus => m_raceManager.Cache.LocalPlayer?.Status ?? 0;

    private bool IsCountedDown => Countdown == 0;

    private bool CanQueueRace => Lobby is { Status: PrivateLobbyStatus.Open, Players.Count: > 0 } && IsCountedDown && m_raceManager.Cache.LocalPlayer?.Role == PrivateLobbyRole.Host;

    /// <summary>Who is late is not made to wait: the others have counted down already.</summary>
    private bool CanAcknowledgeRace => Lobby is { RaceStartingOrActive: true, AllPlayersReadyOrRacing: true } lobby && lobby.RaceId != m_lastAcknowledgedRaceId;

    private bool CanRace => LocalStatus == PrivateLobbyPlayerStatus.Racing && Lobby!.RaceId == m_lastAcknowledgedRaceId
        && SessionManager.CurrentSession is { IsLocalConnection: false, CurrentRunData: { HasFullRaceFinished: false, RunHasEnded: false } };

    /// <summary>Also for who has missed it: whose game comes when somebody is through already would else neither race nor be asked for another one.</summary>
    private bool CanFinishRace => LocalStatus == PrivateLobbyPlayerStatus.Racing && !CanRace && !CanAcknowledgeRace;

    private bool CanPollRematch => LocalStatus == PrivateLobbyPlayerStatus.FinishedRace;

    public void Start() => m_agentUpdateRoutine ??= RoutineUtils.RunRoutine(Run());

    public void Stop()
    {
        RoutineUtils.StopUtilRoutine(ref m_agentUpdateRoutine);
        m_matchmakingAgent.Uninitialise();
        m_agentStateMachine.Reset();
    }

    private IEnumerator Run()
    {
        while (true)
        {
            m_agentStateMachine.UpdateStateChanges();
            m_agentStateMachine.Update();
            WatchServer();
            CountDown();
            yield return null;
        }
    }

    /// <summary>The room is kept however long its server is silent: until the game goes on without servers, or the player leaves.</summary>
    private void WatchServer()
    {
        double silence = GameFlow.Instance!.RaceFlowInProgress ? 0 : m_raceManager.SecondsWithoutAnswer;     // a race has a server of its own to watch
        if (Lobby is not null && RESTClient.IsOffline)
        {
            LoseLobby(Strings.LABEL_FRIENDLY_RACE_CONNECTION_TIMEOUT);
        }
        else if (silence > LongestSilenceSec && !m_isServerSilent)
        {
            Mention(StringTable.GetStringID("LABEL_SLOW_CONNECTION"));
        }
        m_isServerSilent = silence > LongestSilenceSec;
    }

    /// <summary>Begins when all in an open room are ready, and stops when somebody no longer is.</summary>
    private void CountDown()
    {
        int before = Countdown;
        if (Lobby is { Status: PrivateLobbyStatus.Open, AllPlayersReadyOrRacing: true, Players.Count: > 0 })
        {
            m_countdownStartTimeSec = m_countdownStartTimeSec < 0 ? Time.UnscaledNow : m_countdownStartTimeSec;
            double left = GlobalSettingsManager.RaceStartCountdownSeconds - (Time.UnscaledNow - m_countdownStartTimeSec);
            Countdown = Math.Max(0, (int)Math.Ceiling(left));
        }
        else
        {
            (m_countdownStartTimeSec, Countdown) = (-1, -1);
        }
        if (Countdown != before)
        {
            OnCountdownChanged?.Invoke();
        }
    }

    private void Go(State state) => m_agentStateMachine.SetState(state);

    /// <summary>Sends a state's next request when the one before was answered and is long enough ago. What comes back after the state was left changes nothing here.</summary>
    private void Ask(double interval, Action<Action<bool, PrivateLobby?>> send)
    {
        if (m_canSendNextRequest && Time.UnscaledNow - m_lastRequestTimeSec >= interval)
        {
            (m_canSendNextRequest, m_lastRequestTimeSec) = (false, Time.UnscaledNow);
            send((_, _) => m_canSendNextRequest = true);
        }
    }

    private void Update_Idle()
    {
        if (Lobby is not null)
        {
            Go(State.PollingLobby);
        }
    }

    private void Enter_PollingLobby() => m_lobbyFetchingRequired = true;

    private void Update_PollingLobby()
    {
        if (Lobby is null)
        {
            Go(State.Idle);
            return;
        }
        if (!m_lobbyFetchingRequired)
        {
            State next = CanRace ? State.Racing
                : CanFinishRace ? State.FinishingRace
                : CanQueueRace ? State.QueuingRace
                : CanAcknowledgeRace ? State.AcknowledgingRace
                : CanPollRematch ? State.Rematching : State.PollingLobby;
            if (next != State.PollingLobby)
            {
                Go(next);
                return;
            }
        }
        Ask(LobbyPollIntervalSec, answered => m_raceManager.PollLobby((isTrue, lobby) =>
        {
            m_lobbyFetchingRequired = false;
            answered(isTrue, lobby);
        }));
    }

    private void Enter_QueuingRace() => m_lastRequestTimeSec = 0;

    private void Update_QueuingRace() => AskWhile(CanQueueRace, DefaultRequestIntervalSec, answered => m_raceManager.QueueRace(answered));

    private void Enter_AcknowledgingRace()
    {
        (m_isGoingToRace, WantsRematch) = (false, false);
        m_matchmakingAgent.Initialise(OnNoRace);
    }

    private void Update_AcknowledgingRace()
    {
        if (Lobby is null || !m_matchmakingAgent.IsInitialised || !(CanAcknowledgeRace || m_isGoingToRace))
        {
            Go(State.PollingLobby);
        }
    }

    private void Exit_AcknowledgingRace() => m_matchmakingAgent.Uninitialise();

    private void Update_Racing()
    {
        if (!CanRace)
        {
            Go(State.PollingLobby);
        }
    }

    private void Update_FinishingRace() => AskWhile(CanFinishRace, DefaultRequestIntervalSec, answered => m_raceManager.FinishRace(answered));

    private void Update_Rematching() => AskWhile(CanPollRematch, RematchIntervalSec, answered => m_raceManager.Rematch(WantsRematch, answered));

    private void AskWhile(bool isDue, double interval, Action<Action<bool, PrivateLobby?>> send)
    {
        if (isDue)
        {
            Ask(interval, send);
        }
        else
        {
            Go(State.PollingLobby);
        }
    }

    /// <summary>The race is not to be had any more, or its server cannot be reached. The room is still there.</summary>
    private void OnNoRace(MatchMakingAgent.SearchEnd reason)
    {
        m_lastAcknowledgedRaceId = Lobby?.RaceId ?? "";
        Go(State.PollingLobby);
        if (reason == MatchMakingAgent.SearchEnd.RaceServerLost)
        {
            SessionManager.Instance!.EndSession(endOfRace: false);
            Tell(Strings.LABEL_ERROR_RACESERVER_CONNECTION_ISSUE);
        }
    }

    /// <summary>Says why a door stays closed; the player is still before it.</summary>
    private static void Mention(Strings text) => FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString(text), pushMessageToFront: true);

    /// <summary>Says what has happened to the room.</summary>
    private static void Tell(Strings text) => Dialogs.Ask(new DialogGeneralInformationParameters
    {
        m_title = StringTable.GetString("TITLE_WARNING"),
        m_informationLabel = StringTable.GetString(text),
        m_positiveButtonLabel = StringTable.GetString("BUTTON_ERROR_OK"),
    });
}
