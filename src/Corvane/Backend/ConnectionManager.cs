using System.Collections;
using System.Diagnostics;
using System.Globalization;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Platform;
using Corvane.Platform.Metrics;
using StateServerApi;
using Tarvo.Enums;
using static Corvane.Backend.AccountManager;

namespace Corvane.Backend;

/// <summary>Connects the game to its servers, and decides what a trouble with them means for the player.</summary>
[ExecutionOrder(BeforeAllElse)]
public sealed class ConnectionManager : ComponentSingleton<ConnectionManager>
{
    /// <summary>Nobody may act upon a clock that was set.</summary>
    private const int BeforeAllElse = -1000;

    private static readonly TimeSpan s_usualIdleLimit = TimeSpan.FromMinutes(1);

    /// <summary>Seconds between two attempts, at first and at most: servers that come back are not to be run down by all their games at once.</summary>
    private const double FirstPause = 0.3, LongestPause = 2;

    /// <summary>The seconds after which an answer of the gatekeeper may have got lost.</summary>
    private const float UsualAnswer = 5;

    /// <summary>One answer may be damaged on the way. The next one tells whether the servers are.</summary>
    private const int MostDamagedAnswers = 1;

    private int m_damagedAnswers;
    private DateTimeOffset? m_pausedSince;
    private TimeSpan m_durationOfLastPause;
    private string? m_url;

    /// <summary>What logs in once there is a server.</summary>
    private Action? m_onConnected;
    private long? m_searchBegan;
    private double m_pause;
    private double m_nextSearch;

    /// <summary>After this time nobody waits any longer for servers that do not answer.</summary>
    public static TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(20);

    /// <summary>Comes when the servers do not serve this version of the game any more.</summary>
    public event Action? OnUpdateRequired;

    /// <summary>Comes with a text that the player should read before going on.</summary>
    public event Action<Strings>? OnWarning;

    /// <summary>Comes when no server answers, however often it was asked.</summary>
    public event Action? OnUnreachable;

    /// <summary>Comes when the game cannot go on with the servers: how it ended, what they said about it, if anything, and whether the player was in with them until then.</summary>
    public event Action<RequestBehaviour.Status, QXError?, bool>? OnFailed;

    /// <summary>Comes when the game was left alone for so long that it should begin anew.</summary>
    public event Action? OnIdleTooLong;

    /// <summary>The name of the place where the servers run, as the gatekeeper tells it; null before that.</summary>
    public string? ServerEnvironment { get; private set; }

    /// <summary>Whether what the player does right now can go on without a server, as a race against computer drivers can.</summary>
    public Func<bool> CanTurnOffline { get; set; } = () => false;

    /// <summary>Asks the gatekeeper for a state server, again and again if need be. The callback comes whenever there is one to log in to: also later, when the connection was lost.</summary>
    public void ConnectToGatekeeper(Action onComplete)
    {
        m_onConnected = onComplete;
        Search();
    }

    /// <summary>Lets this device answer from now on in place of the servers. What was just asked is asked again.</summary>
    public static void TurnOfflineMode()
    {
        RESTClient.SetRESTMode(RESTClient.RESTMode.Offline);
        RESTQueue.ResendLast();
        RESTQueue.Release();
    }

    protected override void Start()
    {
        QXDeveloperDiagnostics.AddHandler(DiagnosticsHandler);
        RESTQueue.OnAskedInVain += SearchAtOnce;
    }

    protected override void OnDestroy()
    {
        QXDeveloperDiagnostics.RemoveHandler(DiagnosticsHandler);
        RESTQueue.OnAskedInVain -= SearchAtOnce;
        StopListening();
        base.OnDestroy();
    }

    protected override void Update() => ServerTime.WatchDeviceClock();

    protected override void OnApplicationPause(bool paused) => m_pausedSince = paused ? ServerTime.Device.GetUtcNow() : m_pausedSince;

    protected override void OnApplicationFocus(bool focused)
    {
        m_durationOfLastPause = focused && m_pausedSince is { } since ? ServerTime.Device.GetUtcNow() - since : m_durationOfLastPause;
        if (focused && m_pausedSince is not null && m_durationOfLastPause > IdleLimit() && URLManager.HasServer && !CanTurnOffline())
        {
            OnIdleTooLong?.Invoke();
        }
        if (focused)
        {
            ServerTime.RefreshServerTime();
        }
        m_pausedSince = null;
    }

    private static TimeSpan IdleLimit() =>
        GlobalSettingsManager.TimeIdleToForceRestartSeconds is > 0 and int seconds ? TimeSpan.FromSeconds(seconds) : s_usualIdleLimit;

    private void DiagnosticsHandler(IDictionary<string, string> diagnostics)
    {
        diagnostics["DOLAS"] = m_durationOfLastPause.TotalSeconds.ToString("n2", CultureInfo.InvariantCulture);
        diagnostics["GKRURL"] = m_url ?? "none";
    }

    /// <summary>Asks once more if no answer comes soon, since one may get lost. The first may be late and counts all the same.</summary>
    private void Search()
    {
        NoteSearch();
        bool isAnswered = false;
        Ask(isFirst: true);
        StartRoutine(AskAgain());

        void Ask(bool isFirst) => URLManager.RequestEntryFromGatekeeper(settings =>
        {
            if (this != null && !isAnswered && (isFirst || settings.URL is not null || settings.ErrorCode != 0))       // the game may have begun anew meanwhile
            {
                isAnswered = true;
                OnGateKeeperResponse(settings);
            }
        });

        IEnumerator AskAgain()
        {
            yield return new WaitForRealSeconds(UsualAnswer);
            if (!isAnswered)
            {
                Ask(isFirst: false);
            }
        }
    }

    private void NoteSearch() => (m_searchBegan, m_pause) = m_searchBegan is { } began ? (began, m_pause) : (Stopwatch.GetTimestamp(), FirstPause);

    /// <summary>Nobody has answered: that may be better in a moment.</summary>
    private void SearchOn(RequestBehaviour.Status status)
    {
        NoteSearch();
        if (status == RequestBehaviour.Status.Dropped || Stopwatch.GetElapsedTime(m_searchBegan!.Value) >= Patience)
        {
            m_searchBegan = null;
            OnUnreachable?.Invoke();
        }
        else
        {
            StartRoutine(SearchSoon());
        }
    }

    private IEnumerator SearchSoon()
    {
        m_nextSearch = Time.UnscaledNow + m_pause;
        m_pause = Math.Min(2 * m_pause, LongestPause);
        while (Time.UnscaledNow < m_nextSearch)
        {
            yield return null;
        }
        Search();
    }

    /// <summary>Somebody waits for an answer now.</summary>
    private void SearchAtOnce() => (m_nextSearch, m_pause) = (0, FirstPause);

    private void OnGateKeeperResponse(ConnectionSettings settings)
    {
        ServerEnvironment = settings.Environment;
        if (settings.URL is null)
        {
            QXOutput.Breadcrumb($"Bad response from gatekeeper: http [{settings.Status}], error[{settings.ErrorCode}]");
            ReportReached(false);
        }
        if (settings.ErrorCode == ErrorCodes.VersionOutOfDate)
        {
            OnUpdateRequired?.Invoke();
        }
        else if (settings.URL is { } url)
        {
            ServerTime.InitialiseAndRefreshServerTime(url);
            StopListening();
            RESTDispatch.OnError += OnError;
            RESTDispatch.OnAnswered += OnAnswered;
            AccountManager.Instance!.Url = m_url = url;
            if (settings.AnalyticsGameId is { } gameId)
            {
                AnalyticsSettings.SetAnalyticsGameId(gameId);
            }
            m_onConnected?.Invoke();
        }
        else if (settings.ErrorCode == 0)
        {
            SearchOn(settings.Status);
        }
        else
        {
            m_searchBegan = null;
            OnFailed?.Invoke(settings.Status, new QXError { ErrorCode = settings.ErrorCode }, false);
        }
    }

    private void OnError(RequestBehaviour.Status status, QXError? error)
    {
        if (error?.ErrorCode == ErrorCodes.PlayerMaintenanceOverUpgraded)
        {
            AccountManager.Instance.OrNull()?.OnError(AccountManagerStatus.FailedError);
            OnUpdateRequired?.Invoke();
        }
        else if (error is null or { Severity: Severity.Error or Severity.Fatal })
        {
            bool isDamagedOnTheWay = error is { ErrorCode: ErrorCodes.ResponseDecodingError } && AccountManager.Instance is { IsPlaying: true };
            if (!isDamagedOnTheWay || ++m_damagedAnswers > MostDamagedAnswers)
            {
                Lose(status, error);
            }
        }
        else if (error is { Severity: Severity.Warn, LocalisationId: not 0 })
        {
            OnWarning?.Invoke(error.LocalisationId);
        }
    }

    /// <summary>
    /// The servers are lost. Nothing that follows can make it worse, so that nobody listens any more. Where they merely do not answer they are looked for again,
    /// and the player, who may go on meanwhile, need not know.
    /// </summary>
    private void Lose(RequestBehaviour.Status status, QXError? error)
    {
        bool wasIn = AccountManager.Instance is { IsPlaying: true };
        StopListening();
        ReportReached(false);
        AccountManager.Instance.OrNull()?.OnError(status == RequestBehaviour.Status.Timeout ? AccountManagerStatus.FailedTimeout : AccountManagerStatus.FailedError);
        if (error is null && status != RequestBehaviour.Status.LoginTimeOut)
        {
            RESTQueue.Hold();
            RESTQueue.ResendLost(wasHeard: status != RequestBehaviour.Status.ConnectionFailure);
            SearchOn(status);
        }
        else if (CanTurnOffline())
        {
            TurnOfflineMode();
        }
        else
        {
            OnFailed?.Invoke(status, error, wasIn);
        }
    }

    private void OnAnswered()
    {
        (m_damagedAnswers, m_searchBegan) = (0, null);
        ReportReached(true);
    }

    private static void ReportReached(bool isReached) => QXCrashReport.Instance?.SetReached("state server", isReached);

    private void StopListening()
    {
        RESTDispatch.OnError -= OnError;
        RESTDispatch.OnAnswered -= OnAnswered;
    }
}
