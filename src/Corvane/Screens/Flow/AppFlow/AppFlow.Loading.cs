using System.Collections;
using Corvane.Backend;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.Bundles;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Race.Ai;
using Corvane.Screens.App;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

/// <summary>From the program's start to the login.</summary>
public sealed partial class AppFlow
{
    /// <summary>The steps of the loading page; the last two are those of the game itself.</summary>
    private const int AppLoadingStepCount = 5;

    /// <summary>There are servers, and this device says who plays.</summary>
    public static bool HasServers => URLManager.HasServer && QXDeviceAccount.IsLoggedIn;

    /// <summary>The game does without its servers until the player wants them back.</summary>
    public bool StaysOffline { get; set; }

    /// <summary>The next game waits for the servers, whatever this device knows of the player.</summary>
    private bool m_needsLogin;

    /// <summary>A new player drives the first race before anything is asked, and before any server hears of it.</summary>
    private bool m_isFirstStart;

    /// <summary>Begins to load everything that comes before the login.</summary>
    public void LoadApp() => Begin(LoadAppRoutine());

    /// <summary>Lets this device answer in place of the servers, and logs in. Who is logged in already, or may not, begins anew for it.</summary>
    public void EnterOfflineMode()
    {
        StaysOffline = true;
        if (AccountManager.Instance is not { Status: AccountManager.AccountManagerStatus.Started or AccountManager.AccountManagerStatus.FailedError or AccountManager.AccountManagerStatus.FailedTimeout })
        {
            EnterErrorStateAndReload();
            return;
        }
        RESTClient.SetRESTMode(RESTClient.RESTMode.Offline);
        RequestLogin();
    }

    private IEnumerator LoadAppRoutine()
    {
        Failure = null;
        SetPhase(AppFlowPhase.AppPreboot);
        AppState.Initialise();
        bool isOnline = HasServers && !StaysOffline && (AppState.ConsentGiven || !AppState.ConsentSet);
        m_needsLogin &= isOnline;
        RESTClient.SetRESTMode(isOnline ? RESTClient.RESTMode.HTTP : RESTClient.RESTMode.Offline);
        RESTQueue.Reset();
        ImportAITree.Instance!.LoadBehaviourTrees();                        // while everything else loads
        m_wait.For("the first bundles");
        while (AssetManager.Instance is not { AreAllBundlesLoaded: true })
        {
            yield return null;
        }
        AssetManager.Instance.LoadBundleSet(AssetManager.BundleSet.AppLoad, dontUnload: true);
        m_wait.For(InterfaceScene);
        yield return LoadSceneAsync(InterfaceScene);
        if (OpensPages)
        {
            AppLoadingPage.OpenAppLoadingPage(AppLoadingStepCount);
        }

        SetPhase(AppFlowPhase.AppLoading);
        AppLoadingPage.NextLoadingStep();
        m_wait.For("the drivers' trees");
        yield return ImportAITree.Instance!.WaitForTrees();
        AppLoadingPage.NextLoadingStep();
        m_wait.For(AccountScene);
        yield return LoadSceneAsync(AccountScene);
        ListenToAccount();
        m_wait.For("the other bundles");
        while (!AssetManager.Instance.AreAllBundlesLoaded)
        {
            yield return null;
        }
        AssetManager.Instance.RequireBundleSet(AssetManager.BundleSet.AppLoad);
        AppLoadingPage.NextLoadingStep();
        m_wait.Over();

        SetPhase(AppFlowPhase.AppReady);
        RunPreLoginFlow();
    }

    /// <summary>With a server the player is asked for consent first, and who does not give it plays without. Only the very first race comes before that.</summary>
    private void RunPreLoginFlow()
    {
        m_isFirstStart = !Offline && OpensPages && !SkipsFirstRun && !AppState.ConsentSet && !AppState.FirstBootFTUECompleted;
        if (m_isFirstStart)
        {
            RESTClient.SetRESTMode(RESTClient.RESTMode.Offline);
            RequestLogin();
            return;
        }
        if (Offline)
        {
            EnterOfflineMode();
            return;
        }
        if (AppState.ConsentSet)
        {
            AppState.SetFirstBootFTUECompleted();                           // whoever withdraws the consent later is not new
        }
        else
        {
            URLManager.Prepare();                                           // a new player needs it as soon as the terms are read
        }
        ProcessManager.GetSystemOrCreate<LegalPlugin>().RunBootLegalFlow(() =>
        {
            if (!AppState.ConsentGiven)
            {
                EnterOfflineMode();
            }
            else if (QXDeviceAccount.IsMultiplayerRestricted)
            {
                Tell("TITLE_ACTION_UNAVAILABLE", StringTable.GetString(Strings.LABEL_MULTIPLAYER_RESTRICTION), EnterOfflineMode);
            }
            else if (m_needsLogin || !Enter(static account => account.TryEnterAsKept()))
            {
                m_wait.For(Servers);
                ConnectionManager.Instance!.ConnectToGatekeeper(RequestLogin);
            }
        });
    }

    /// <summary>The first race is over, or could not be driven. The game begins anew to ask for consent and to log in; tells whether it does.</summary>
    private bool EndFirstStart()
    {
        if (!m_isFirstStart)
        {
            return false;
        }
        m_isFirstStart = false;
        AppState.SetFirstBootFTUECompleted();
        if (m_raceFailure is not null)
        {
            return false;                                                   // home says why there was none, and leads to the servers
        }
        ReloadApp();
        return true;
    }

    /// <summary>Looks for the servers behind a player who is in already.</summary>
    private static void ReturnToServers()
    {
        if (AccountManager.Instance is { Status: AccountManager.AccountManagerStatus.Waiting })
        {
            ConnectionManager.Instance!.ConnectToGatekeeper(RequestLogin);
        }
    }

    /// <summary>The services of the account are new after each loading.</summary>
    private void ListenToAccount()
    {
        AccountManager account = AccountManager.Instance!;
        account.OnLoggedIn += LoadGame;
        account.OnLoggedIn += () =>
        {
            if (account.IsPlaying)                                          // and is not just let in as kept
            {
                ProcessManager.GetSystemSafe<AnalyticsSessionManager>()?.ActivateAnalyticsSessionManagement();
            }
        };
        account.OnConflict += ShowConflict;
        account.OnBanned += ShowBan;
        account.OnLoginFailed += () => EnterErrorState(RequestBehaviour.Status.UnknownError, error: null, offerOffline: !Offline);
        account.OnReturned += () =>
        {
            TakeBundlesUrl();
            ProcessManager.GetSystemSafe<AnalyticsSessionManager>()?.ActivateAnalyticsSessionManagement();
            ProcessManager.GetSystemSafe<LegalPlugin>()?.RunGameLegalFlow(requireReconsent: false, () => { });
        };
        account.OnReturnedAsAnother += () =>
        {
            m_needsLogin = true;
            ReloadApp();
        };
        ConnectionManager connection = ConnectionManager.Instance!;
        connection.CanTurnOffline = CanTurnOffline;
        connection.OnUpdateRequired += EnterForceUpdateState;
        connection.OnWarning += ShowWarning;
        connection.OnFailed += (status, error, wasIn) => EnterErrorState(status, error, offerOffline: !(wasIn && IsGameReady));
        connection.OnUnreachable += TellUnreachable;
        connection.OnIdleTooLong += () =>
        {
            if (!GameFlow.Instance!.RaceFlowInProgress)                     // somebody may have set the clock meanwhile, which ends no race
            {
                StaysOffline = false;                                       // servers that were away may be back
                ReloadApp();
            }
        };
    }

    private static void RequestLogin() => Instance!.Enter(static account => account.RequestLogin());

    /// <summary>
    /// Takes a step that lets the player in, and tells whether it did. Dialogs and connections call this and would keep a failure to themselves, so it is told from
    /// here: then there is nothing more to try. If no file of the game is damaged, what this device keeps of the player may be, so the next attempt does without.
    /// </summary>
    private bool Enter(Func<AccountManager, bool> enter)
    {
        try
        {
            return enter(AccountManager.Instance!);
        }
        catch (Exception failure)
        {
            m_needsLogin = true;
            OnFailed(failure is not DamagedContentException && ShippedData.FindDamaged(Language.GetLanguage().GetString()) is { } file ? new DamagedContentException(file, failure) : failure);
            return true;
        }
    }
}
