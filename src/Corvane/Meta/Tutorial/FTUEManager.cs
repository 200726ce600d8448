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

    private FTUEPhase m_activePhase;
    private FTUEPhase m_phaseOverride;

    /// <summary>Comes when the server has taken note of finished phases.</summary>
    public FastAction? OnCompletePhasesChanged { get; set; }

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

    /// <summary>Enters a phase that is not done yet, and tells whether the player is in it now.</summary>
    public bool EnterPhase(FTUEPhase phase)
    {
        if (!s_live.Contains(phase) || IsPhaseComplete(phase) || WaitingForServerResponse || (IsAnyPhaseInProgress() && !IsPhaseActive(phase)))
        {
            return false;
        }
        m_activePhase = phase;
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
    }

    protected override void OnDestroy()
    {
        FTUEState.CompletedPhasesUpdated -= OnCompletedPhasesUpdated;
        base.OnDestroy();
    }

    private void OnCompletedPhasesUpdated(int[] newlyCompleted) => OnCompletePhasesChanged.Invoke();
}
