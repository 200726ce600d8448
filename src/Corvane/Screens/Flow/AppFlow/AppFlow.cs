using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using Corvane.Backend.Requests;
using Corvane.Platform;
using Corvane.Platform.Metrics;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

/// <summary>Leads the program through its phases, drives all systems once a frame, and loads and unloads scenes.</summary>
public sealed partial class AppFlow : ComponentSingleton<AppFlow>
{
    /// <summary>Stays loaded as long as the program runs.</summary>
    private const string PermanentScene = "s_boot";
    private const string InterfaceScene = "s_gui";
    private const string AccountScene = "s_account_login";
    private const string GameScene = "s_common";

    /// <summary>What the start waits for between the player's consent and the login.</summary>
    private const string Servers = "the servers";

    /// <summary>The seconds of this frame as systems get them: one object for all frames.</summary>
    private readonly object m_frameSeconds = 0f;

    private readonly LoadingWait m_wait = new();
    private readonly Standstill m_standstill = new();
    private bool m_isSlowTold;

    /// <summary>The way from one phase to the next; a new one takes its place.</summary>
    private Routine? m_appFlow;

    /// <summary>The way from the login to the first page.</summary>
    private Routine? m_gameFlow;

    public enum AppFlowPhase
    {
        NotStarted,
        AppPreboot,
        AppLoading,
        AppReady,
        AppUnloading,
        GameLoading,
        FirstRunFlow,
        GameReady,
        AppErrored,
        AppRequiresUpdate,
        MaintainenceMode,
        Quitting,
    }

    /// <summary>Comes with the new phase while the old one still counts.</summary>
    public FastAction<AppFlowPhase>? OnPhaseChanged { get; set; }

    public AppFlowPhase GetPhase { get; private set; }

    /// <summary>Why the game could not begin; null once it tries again.</summary>
    public Exception? Failure { get; private set; }

    /// <summary>The program ends because of that, and no page could say so.</summary>
    public bool EndsUntold { get; private set; }

    /// <summary>Whether the game answers itself, since there is no server.</summary>
    public static bool Offline => RESTClient.IsOffline;

    public bool IsGameReady => GetPhase == AppFlowPhase.GameReady;

    public void SetPhase(AppFlowPhase phase)
    {
        OnPhaseChanged.Invoke(phase);
        GetPhase = phase;
    }

    /// <summary>Loads a scene at once, unless it is there.</summary>
    public static void LoadScene(string name, LoadMode mode, bool setActive)
    {
        Scene scene = Scenes.Find(name) ?? Scenes.Load(name, mode);
        if (setActive)
        {
            Scenes.Active = scene;
        }
    }

    /// <summary>Steps that load a scene beside the others; one that is there costs no frame.</summary>
    /// <exception cref="DamagedContentException">The scene cannot be made.</exception>
    public static IEnumerator LoadSceneAsync(string name, bool setActive = false)
    {
        if (Scenes.Find(name) is null)
        {
            AsyncOperation load = null!;
            DamagedContentException.Guard(name, () => load = Scenes.LoadAsync(name));
            yield return load;
            if (load.Failure is { } failure)
            {
                throw new DamagedContentException(name, failure);
            }
        }
        if (setActive)
        {
            Scenes.Active = Scenes.Find(name)!;
        }
    }

    /// <summary>Steps that unload a scene; one that is not there costs no frame.</summary>
    public static IEnumerator UnloadScene(string name)
    {
        if (Scenes.Active is { } active && active.Name == name && Scenes.Find(PermanentScene) is { } permanent)
        {
            Scenes.Active = permanent;
        }
        yield return Scenes.UnloadAsync(name);                              // by its name: one that is still loading goes, too
    }

    protected override void Start()
    {
        var consent = new AnalyticsConsent();
        ProcessManager.RegisterSystem(consent, canReplace: true);
        ProcessManager.RegisterSystem(new AnalyticsSessionManager(), canReplace: true);
        ProcessManager.RegisterSystem(new AnalyticsSystem(Paths.Writable, SendEvents), canReplace: true);
        Analytics.Initialise(new AnalyticsSettings(() => consent.IsAnalyticsCollectionAllowed, () => consent.IsAnalyticsSendingAllowed));
        EventContext.Listen();
        ProcessManager.ProcessSystemAction(SystemAction.AppInitialise);
    }

    protected override void OnApplicationFocus(bool focused)
    {
        ProcessManager.GetSystemSafe<AnalyticsSessionManager>()?.ApplicationFocus(focused);
        Analytics.ApplicationPause(!focused);
    }

    protected override void Update()
    {
        Unsafe.Unbox<float>(m_frameSeconds) = Time.Delta;
        ProcessManager.ProcessSystemAction(SystemAction.Update, m_frameSeconds);
        if ((m_appFlow?.Failure ?? m_gameFlow?.Failure) is { } failure)
        {
            OnFailed(failure);
        }
        else if (m_wait.FindHopeless() is { } what)
        {
            OnFailed(new TimeoutException($"The game waits in vain for {what}"));
        }
        else if (OpensPages && m_standstill.IsOver())
        {
            OnFailed(new TimeoutException("The game has stood still for minutes"));
        }
        TellSlowConnection(m_wait.IsLongFor(Servers));
    }

    protected override void OnApplicationQuit()
    {
        SetPhase(AppFlowPhase.Quitting);
        GameFlow.Instance.OrNull()?.TellRaces();
        Broadcast(SystemAction.AppShutdown);
        EventContext.Ignore();
        Analytics.Shutdown();
    }

    private static void SendEvents(Uri receiver, JSONArray events, Action<bool> onAnswer) =>
        HTTPRequestBehaviour.Post<JSONHashtable>(receiver, events, (_, answer) => onAnswer(answer is not null));

    /// <summary>A long wait for the servers is no secret.</summary>
    private void TellSlowConnection(bool isSlow)
    {
        if (isSlow == m_isSlowTold)
        {
            return;
        }
        m_isSlowTold = isSlow;
        if (isSlow)
        {
            OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.slow_connection);
        }
        else
        {
            OverlaySystem.Instance.HidePage(OverlayPageIdentifier.slow_connection);
        }
    }

    private void Begin(IEnumerator steps)
    {
        StopRoutine(m_appFlow);
        m_isEndingInError = false;
        m_appFlow = StartRoutine(steps);
    }

    /// <summary>What fails in a game that has begun is told on a page. Where that cannot be, or does not come, the program ends and says why.</summary>
    private void OnFailed(Exception failure)
    {
        failure = failure is TargetInvocationException { InnerException: { } inner } ? inner : failure;     // systems are made by reflection
        StopRoutine(m_appFlow);
        StopRoutine(m_gameFlow);
        (m_appFlow, m_gameFlow) = (null, null);
        m_wait.Over();
        bool isUntold = GetPhase == AppFlowPhase.AppErrored; // no page has come that could tell the one before
        Failure = isUntold ? Failure ?? failure : failure;
        if (failure is DamagedContentException || isUntold || m_isEndingInError || Scenes.Find(InterfaceScene) is null)
        {
            EndsUntold = true;
            GameHost.Current!.Quit();
        }
        else
        {
            EnterErrorState(null);
        }
    }
}
