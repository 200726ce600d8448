using System.Collections;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data.Progress;
using Corvane.Platform;
using Corvane.Ui.Framework;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Tutorial;

/// <summary>Knows the phases of the tutorial: which one the player is in, and which are done. Each has a script, which waits while certain pages are open.</summary>
public sealed class FTUEManager : ComponentSingleton<FTUEManager>
{
    /// <summary>All other phases belong to tutorials of the past, and count as done.</summary>
    private static readonly FTUEPhase[] s_live = [FTUEPhase.FirstBoot, FTUEPhase.FirstRace, FTUEPhase.FirstLeagueRace, FTUEPhase.SecondLeagueRace, FTUEPhase.FirstLeagueRace260];

    /// <summary>The scene over which lessons lie.</summary>
    private const string InterfaceScene = "s_gui";

    private readonly Dictionary<FTUEPhase, int> m_startedFTUEPhases = [];
    private readonly FTUEScript? m_commandProcessorTemplate;

    /// <summary>Phases that are gone count as done, for new players, too: whatever takes their place is done for all of them.</summary>
    private readonly FTUEPhaseMigrationData[] m_ftuePhaseMigrationData = [];
    private FTUEScript? m_commandProcessor;
    private FTUEPhase m_activePhase = FTUEPhase.None;
    private FTUEPhase m_phaseOverride = FTUEPhase.None;

    /// <summary>Comes when a phase has begun.</summary>
    public FastAction? OnFTUEPhaseStarted { get; set; }

    /// <summary>Comes when the server has taken note of finished phases.</summary>
    public FastAction? OnCompletePhasesChanged { get; set; }

    /// <summary>Comes with the name of whatever a lesson may wait for.</summary>
    public FastAction<string>? OnFTUEAction { get; set; }

    /// <summary>Whether the player's state is there, so that the questions below have an answer, and what was done in earlier versions counts.</summary>
    public bool IsReady { get; private set; }

    /// <summary>The server is being told of a finished phase.</summary>
    public bool WaitingForServerResponse { get; private set; }

    /// <summary>The player has to close a page before the lesson goes on.</summary>
    public bool IsWaitingForUIPageClose { get; set; }

    /// <summary>A lesson lets the player go where keys and buttons lead.</summary>
    public bool ForceAllowNavigation { get; set; }

    /// <summary>The phase that the player is in, or None.</summary>
    public FTUEPhase GetActivePhase()
    {
        FTUEPhase phase = m_phaseOverride == FTUEPhase.None ? m_activePhase : m_phaseOverride;
        return s_live.Contains(phase) ? phase : FTUEPhase.None;
    }

    public bool IsPhaseActive(FTUEPhase phase) => phase == GetActivePhase();

    public bool IsPhaseComplete(FTUEPhase phase) =>
        phase != m_phaseOverride && (phase == FTUEPhase.None ? m_phaseOverride != FTUEPhase.None : !s_live.Contains(phase) || PlayerStateManager.Instance?.LocalPlayerState.FTUE.IsPhaseComplete(phase) == true);

    public bool IsPhaseActiveOrComplete(FTUEPhase phase) => IsPhaseActive(phase) || IsPhaseComplete(phase);

    public bool IsAnyPhaseInProgress() => GetActivePhase() != FTUEPhase.None && m_commandProcessor != null;

    /// <summary>Whether a lesson waits for a page to close.</summary>
    public bool IsPaused() => m_commandProcessor is { SceneObject.ActiveInHierarchy: false };

    /// <summary>Whether the player may do only what the lesson asks for.</summary>
    public bool IsNavigationBlockedByFTUE() => IsAnyPhaseInProgress() && !IsWaitingForUIPageClose && !ForceAllowNavigation;

    /// <summary>Has a finished phase come again; None for no phase.</summary>
    public void SetPhaseOverride(FTUEPhase phase) => m_phaseOverride = phase;

    /// <summary>How often a phase has begun on this device.</summary>
    public int GetPhaseStartedCount(FTUEPhase phase) => m_startedFTUEPhases.GetValueOrDefault(phase);

    /// <summary>Tells lessons that something has happened.</summary>
    public void FireFTUEAction(string actionName) => OnFTUEAction.Invoke(actionName);

    /// <summary>Has the lesson go on with another stage.</summary>
    public void SetStage(string stage) => m_commandProcessor.OrNull()?.SetStage(stage);

    public bool AttemptPhase(FTUEPhase phase) => AttemptPhase(phase, out _);

    /// <summary>Begins a phase unless it is done, or the player is in another one. False while the server has not answered yet: then it can be tried again.</summary>
    /// <param name="phase">One that is not of the past.</param>
    /// <param name="isPhaseActiveOrActivating">The phase has the screen now.</param>
    public bool AttemptPhase(FTUEPhase phase, out bool isPhaseActiveOrActivating)
    {
        isPhaseActiveOrActivating = false;
        if (!s_live.Contains(phase))
        {
            return true;
        }
        if (WaitingForServerResponse)
        {
            return false;
        }
        if (IsPhaseComplete(phase) || (GetActivePhase() != FTUEPhase.None && !IsPhaseActive(phase)))
        {
            return true;
        }
        if (FTUEPhaseDefinition.Get(phase) is not { } definition)
        {
            QXOutput.LogError($"The tutorial has no phase {phase}");
            return true;
        }
        isPhaseActiveOrActivating = true;
        m_activePhase = phase;
        if (m_commandProcessor == null)
        {
            Begin(definition);
        }
        return true;
    }

    /// <summary>Leaves the phase. It is not done, and can be entered again.</summary>
    public void ExitCurrentPhase()
    {
        m_activePhase = FTUEPhase.None;
        EndScript();
    }

    /// <summary>Finishes a phase and tells the server. False, and no callback, when the player is not in it, or it is done.</summary>
    /// <param name="forceSkip">Whether or not the player is in it.</param>
    public bool TrySetCompletePhase(FTUEPhase phase, bool forceSkip, Action? onCompletion)
    {
        if (WaitingForServerResponse || IsPhaseComplete(phase) || (!forceSkip && (phase == FTUEPhase.None || !IsPhaseActive(phase))))
        {
            return false;
        }
        ExitCurrentPhase();
        if (phase == FTUEPhase.FirstRace)
        {
            AppState.SetFirstBootFTUECompleted();
        }
        PhaseCompleteRequest([phase], onCompletion);
        return true;
    }

    /// <summary>Finishes phases and tells the server, whether or not the player is in them.</summary>
    public void SetCompletePhases(FTUEPhase[] phases, Action? onCompletion)
    {
        EndScript();
        if (phases.Contains(m_activePhase))
        {
            m_activePhase = FTUEPhase.None;
        }
        PhaseCompleteRequest(phases, onCompletion);
    }

    protected override void Awake()
    {
        base.Awake();
        FTUEState.CompletedPhasesUpdated += OnCompletedPhasesUpdated;
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    protected override void Start() => StartRoutine(Initialise());

    protected override void OnDestroy()
    {
        FTUEState.CompletedPhasesUpdated -= OnCompletedPhasesUpdated;
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        EndScript();
        base.OnDestroy();
    }

    /// <summary>While a page is open that has nothing to do with the lesson, that is not seen and waits. These two only say something, and go on beneath it.</summary>
    protected override void Update()
    {
        if (m_commandProcessor != null)
        {
            m_commandProcessor.SceneObject.SetActive(GetActivePhase() is FTUEPhase.SecondLeagueRace or FTUEPhase.FirstLeagueRace260 || !IsBlockedByOpenPages());
        }
    }

    private static bool IsBlockedByOpenPages() =>
        MenuSystem.Instance is { CurrentPage.ShouldInterruptFtue: true, IsTransitioning: false }
        || DialogSystem.Instance.CurrentPage is { ShouldInterruptFtue: true, IsClosing: false }
        || OverlaySystem.Instance.InterruptsFtue;

    private IEnumerator Initialise()
    {
        while (!PlayerStateManager.NotNull)
        {
            yield return null;
        }
        MigrateTutorialPhases(() => IsReady = true);
    }

    private void MigrateTutorialPhases(Action onMigrationComplete)
    {
        FTUEPhase current = GetActivePhase();
        FTUEPhase next = m_ftuePhaseMigrationData.FirstOrDefault(one => one.GetDeprecatedPhases().Contains(current)).OrNull()?.GetMigratedPhase() ?? FTUEPhase.None;
        FTUEPhase[] done = [.. m_ftuePhaseMigrationData.SelectMany(one => GetFTUEPhasesForCompletion(one.GetDeprecatedPhases(), one.GetMigratedPhase()))];
        if (done.Length == 0)
        {
            Finish();
        }
        else
        {
            SetCompletePhases(done, Finish);
        }

        void Finish()
        {
            m_activePhase = next == FTUEPhase.None ? m_activePhase : next;
            onMigrationComplete();
        }
    }

    /// <summary>Whoever has done one of several phases has done the one in their place, and the other way round.</summary>
    private List<FTUEPhase> GetFTUEPhasesForCompletion(IReadOnlyList<FTUEPhase> deprecatedPhases, FTUEPhase migratedPhase)
    {
        bool isAnyDone = deprecatedPhases.Any(IsPhaseComplete), isTargetDone = IsPhaseComplete(migratedPhase);
        List<FTUEPhase> phases = [.. deprecatedPhases.Where(phase => (isTargetDone && !isAnyDone) || IsPhaseActive(phase))];
        if (isAnyDone)
        {
            phases.Insert(0, migratedPhase);
        }
        return phases;
    }

    private void PhaseCompleteRequest(FTUEPhase[] phases, Action? onCompletion)
    {
        WaitingForServerResponse = true;
        RESTQueue.PostWithAuthorization(Endpoints.FTUESetFTUEPhasesComplete, new SetFTUEPhasesComplete { Phases = phases }, RESTDispatch.CreateBinaryResponseHandler((_, _) =>
        {
            WaitingForServerResponse = false;
            if (PlayerStateManager.Instance is { } player)
            {
                PlayerStateFile.Save(player.LocalPlayerState);              // whose program is killed is not asked again for what is done
            }
            onCompletion?.Invoke();
        }));
    }

    /// <summary>What a phase begins may end it at once.</summary>
    private void Begin(FTUEPhaseDefinition definition)
    {
        m_startedFTUEPhases[definition.FTUEPhase] = GetPhaseStartedCount(definition.FTUEPhase) + 1;
        QXPropertyStore.SaveImmediate();
        if (m_commandProcessorTemplate != null && Scenes.Find(InterfaceScene)?.Roots.FirstOrDefault() is { } root)
        {
            m_commandProcessor = Instantiate(m_commandProcessorTemplate, root.Transform);
            m_commandProcessor.Initialise(definition.FTUEPhase, definition.Stages);
        }
        OnFTUEPhaseStarted.Invoke();
    }

    private void EndScript()
    {
        FTUEScript? script = m_commandProcessor;
        m_commandProcessor = null;
        (IsWaitingForUIPageClose, ForceAllowNavigation) = (false, false);
        if (script != null)
        {
            script.CleanUp();
            script.SceneObject.SetActive(false);                            // it asks for services that may end with this one
            Destroy(script.SceneObject);
        }
    }

    private void OnCompletedPhasesUpdated(int[] newlyCompleted) => OnCompletePhasesChanged.Invoke();

    private static string KeyOf(FTUEPhase phase) => $"FTUEPhase.{phase.GetString()}.StartedCount";

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile) => Array.ForEach(s_live, phase => m_startedFTUEPhases[phase] = properties.AsInt(KeyOf(phase)));

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        foreach ((FTUEPhase phase, int count) in m_startedFTUEPhases.Where(one => one.Value > 0))
        {
            properties.AddProperty(KeyOf(phase), count);
        }
    }
}
