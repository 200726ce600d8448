using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Platform;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Tutorial;

/// <summary>Knows the phases of the tutorial: which one the player is in, and which are done.</summary>
public sealed class FTUEManager : ComponentSingleton<FTUEManager>
{
    /// <summary>All other phases belong to tutorials of the past, and count as done.</summary>
    private static readonly FTUEPhase[] s_live = [FTUEPhase.FirstBoot, FTUEPhase.FirstRace, FTUEPhase.FirstLeagueRace, FTUEPhase.SecondLeagueRace, FTUEPhase.FirstLeagueRace260];

    private readonly Dictionary<FTUEPhase, int> m_startedFTUEPhases = [];
    private FTUEPhase m_activePhase;
    private FTUEPhase m_phaseOverride;

    /// <summary>Comes when a phase has begun.</summary>
    public FastAction? OnFTUEPhaseStarted { get; set; }

    /// <summary>Comes when the server has taken note of finished phases.</summary>
    public FastAction? OnCompletePhasesChanged { get; set; }

    /// <summary>Comes with the name of whatever a lesson may wait for.</summary>
    public FastAction<string>? OnFTUEAction { get; set; }

    /// <summary>Whether the player's state is there, so that the questions below have an answer.</summary>
    public bool IsReady => PlayerStateManager.NotNull;

    /// <summary>The server is being told of a finished phase.</summary>
    public bool WaitingForServerResponse { get; private set; }

    /// <summary>The phase that the player is in, or None.</summary>
    public FTUEPhase GetActivePhase()
    {
        FTUEPhase phase = m_phaseOverride == FTUEPhase.None ? m_activePhase : m_phaseOverride;
        return s_live.Contains(phase) ? phase : FTUEPhase.None;
    }

    public bool IsPhaseActive(FTUEPhase phase) => phase == GetActivePhase();

    public bool IsPhaseComplete(FTUEPhase phase) =>
        phase != m_phaseOverride && (phase == FTUEPhase.None ? m_phaseOverride != FTUEPhase.None : !s_live.Contains(phase) || PlayerStateManager.Instance.OrNull()?.LocalPlayerState.FTUE.IsPhaseComplete(phase) == true);

    public bool IsPhaseActiveOrComplete(FTUEPhase phase) => IsPhaseActive(phase) || IsPhaseComplete(phase);

    public bool IsAnyPhaseInProgress() => GetActivePhase() != FTUEPhase.None;

    /// <summary>Has a finished phase come again; None for no phase.</summary>
    public void SetPhaseOverride(FTUEPhase phase) => m_phaseOverride = phase;

    /// <summary>How often a phase has begun on this device.</summary>
    public int GetPhaseStartedCount(FTUEPhase phase) => m_startedFTUEPhases.GetValueOrDefault(phase);

    /// <summary>Tells lessons that something has happened.</summary>
    public void FireFTUEAction(string actionName) => OnFTUEAction.Invoke(actionName);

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
        if (IsPhaseComplete(phase) || (IsAnyPhaseInProgress() && !IsPhaseActive(phase)))
        {
            return true;
        }
        isPhaseActiveOrActivating = true;
        m_activePhase = phase;
        m_startedFTUEPhases[phase] = GetPhaseStartedCount(phase) + 1;
        QXPropertyStore.SaveImmediate();
        OnFTUEPhaseStarted.Invoke();
        return true;
    }

    /// <summary>Leaves the phase. It is not done, and can be entered again.</summary>
    public void ExitCurrentPhase() => m_activePhase = FTUEPhase.None;

    /// <summary>Finishes a phase and tells the server. False, and no callback, when the player is not in it, or it is done.</summary>
    /// <param name="forceSkip">Whether or not the player is in it.</param>
    public bool TrySetCompletePhase(FTUEPhase phase, bool forceSkip, Action? onCompletion)
    {
        if (WaitingForServerResponse || IsPhaseComplete(phase) || (!forceSkip && (phase == FTUEPhase.None || !IsPhaseActive(phase))))
        {
            return false;
        }
        m_activePhase = FTUEPhase.None;
        if (phase == FTUEPhase.FirstRace)
        {
            AppState.SetFirstBootFTUECompleted();
        }
        WaitingForServerResponse = true;
        RESTQueue.PostWithAuthorization(Endpoints.FTUESetFTUEPhasesComplete, new SetFTUEPhasesComplete { Phases = [phase] }, RESTDispatch.CreateBinaryResponseHandler((_, _) =>
        {
            WaitingForServerResponse = false;
            onCompletion?.Invoke();
        }));
        return true;
    }

    protected override void Awake()
    {
        base.Awake();
        FTUEState.CompletedPhasesUpdated += OnCompletedPhasesUpdated;
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    protected override void OnDestroy()
    {
        FTUEState.CompletedPhasesUpdated -= OnCompletedPhasesUpdated;
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        base.OnDestroy();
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
