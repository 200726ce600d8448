using System.Collections;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>
/// Searches for a race: asks again and again until there is one, then leads into it. It sends nothing itself; whoever owns it listens to
/// what is to be asked.
/// </summary>
public sealed class MatchMakingAgent
{
    /// <summary>Real seconds that a player who wants to leave waits for the server.</summary>
    private const float PatienceWithServer = 5;

    /// <summary>Tells the answers of this search from late ones to an earlier search.</summary>
    private int m_search;
    private MatchmakingMetadata? m_metadata;
    private Action<SearchEnd> m_onAbort = null!;
    private Routine? m_pollMatchmaking;
    private double m_startTime;
    private bool m_hasAsked;
    private bool m_didManualCancel;

    /// <summary>Why a search ended without a race.</summary>
    public enum SearchEnd { Cancelled, Refused, RaceServerLost }

    /// <summary>Comes when a search begins, before the first question.</summary>
    public FastAction? OnInitialise { get; set; }

    public FastAction? OnUninitialise { get; set; }

    /// <summary>The server is to be asked now. The callback takes its answer, null for none.</summary>
    public FastAction<Action<Result?>, MatchmakingMetadata>? OnQueryMatchmaking { get; set; }

    /// <summary>The server is to forget the search. The callback takes whether it does.</summary>
    public FastAction<Action<bool>>? OnQueryCancelling { get; set; }

    public FastAction<StartRaceResult>? OnReceivedStartRaceResult { get; set; }

    /// <summary>There is a race, and the game connects to it: nothing can be cancelled any more.</summary>
    public FastAction? OnReceivedStartRaceSuccess { get; set; }

    public float TimeBetweenRequestsSeconds { get; set; } = 1;

    public bool IsInitialised { get; private set; }

    /// <summary>Begins a search, unless one is under way. Its owner ends it when it hears that it was given up.</summary>
    /// <param name="onAbort">Hears of that.</param>
    /// <param name="metadata">What is sought; null for a race that is settled, which waits for nothing.</param>
    public bool Initialise(Action<SearchEnd> onAbort, MatchmakingMetadata? metadata = null)
    {
        if (IsInitialised)
        {
            return false;
        }
        (IsInitialised, m_onAbort, m_metadata, m_hasAsked, m_didManualCancel, m_startTime) = (true, onAbort, metadata, false, false, Time.UnscaledNow);
        m_search++;
        OnInitialise.Invoke();
        QXEventDispatch.RegisterInterest(EventNames.OnEnterLoading, this);
        QXEventDispatch.RegisterInterest(EventNames.OnDisconnectWithNoReconnectIntent, this);
        QXEventDispatch.RegisterInterest(EventNames.OnSessionDisconnectRecieved, this);
        AskAfter(metadata?.RaceMode == RaceMode.TimeTrial1P ? new WaitForSeconds(TimeBetweenRequestsSeconds) : null);
        return true;
    }

    /// <summary>Ends the search, whatever becomes of the questions under way.</summary>
    public bool Uninitialise()
    {
        if (!IsInitialised)
        {
            return false;
        }
        IsInitialised = false;
        m_search++;
        RoutineUtils.StopUtilRoutine(ref m_pollMatchmaking);
        QXEventDispatch.UnregisterAllInterests(this);
        SessionManager.Instance.OrNull()?.OnStartRaceResult(null);
        OnUninitialise.Invoke();
        return true;
    }

    /// <summary>Takes the player out of the queue with the next question; false when that is under way already.</summary>
    public bool CancelMatchmaking()
    {
        if (!IsInitialised || m_didManualCancel)
        {
            return false;
        }
        m_didManualCancel = true;
        RoutineUtils.RunRoutine(LeaveSilentServer(m_search));
        return true;
    }

    private void AskAfter(object? wait) => m_pollMatchmaking = RoutineUtils.RunRoutine(Poll(wait));

    private IEnumerator Poll(object? wait)
    {
        yield return wait;
        while (!m_didManualCancel && m_metadata is not null && !DialogSystem.Instance.Empty)
        {
            yield return null;
        }
        int search = m_search;
        if (m_didManualCancel && !m_hasAsked)
        {
            OnCancelled(isFree: true);
        }
        else if (m_didManualCancel)
        {
            OnQueryCancelling.Invoke(isFree => TakeAnswer(search, () => OnCancelled(isFree)));
        }
        else
        {
            m_hasAsked = true;
            OnQueryMatchmaking.Invoke(result => TakeAnswer(search, () => OnAnswer(result)), m_metadata!);
        }
    }

    private IEnumerator LeaveSilentServer(int search)
    {
        yield return new WaitForRealSeconds(PatienceWithServer);
        TakeAnswer(search, () => OnCancelled(m_didManualCancel));
    }

    private void TakeAnswer(int search, Action take)
    {
        if (search == m_search)
        {
            take();
        }
    }

    private void OnCancelled(bool isFree)
    {
        if (isFree)
        {
            m_onAbort(SearchEnd.Cancelled);
        }
        else if (m_didManualCancel)
        {
            m_didManualCancel = false;
            AskAfter(null);
        }
    }

    private void OnAnswer(Result? result)
    {
        if (result is null)
        {
            AskAfter(new WaitForSeconds(TimeBetweenRequestsSeconds));
            return;
        }
        if (result is not { Error: null, StartRaceResult: { } found })
        {
            m_onAbort(SearchEnd.Refused);
            return;
        }
        OnReceivedStartRaceResult.Invoke(found);
        SessionManager.Instance!.OnStartRaceResult(found);
        if (found.Success)
        {
            m_didManualCancel = false;
            SessionManager.Instance!.StartSessionWithMatchMakingToken(found.Id ?? "", found.Token ?? "", found.Host ?? "", found.HostTier);
            OnReceivedStartRaceSuccess.Invoke();
        }
        else
        {
            AskAfter(new WaitForSeconds(TimeBetweenRequestsSeconds));
        }
    }

    /// <summary>The race server wants the race loaded.</summary>
    private void Event_OnEnterLoading()
    {
        if (SessionManager.CurrentSession is { IsLocalConnection: false } session)
        {
            session.CurrentRunData.MatchmakingTime = (int)((Time.UnscaledNow - m_startTime) * 1000);
            GameFlow.Instance!.StartRace(session.Track!.SceneName);
            Uninitialise();
        }
    }

    private void Event_OnDisconnectWithNoReconnectIntent() => m_onAbort(SearchEnd.RaceServerLost);

    /// <summary>The game itself has left a server that never begins the race.</summary>
    private void Event_OnSessionDisconnectRecieved() => m_onAbort(SearchEnd.RaceServerLost);
}
