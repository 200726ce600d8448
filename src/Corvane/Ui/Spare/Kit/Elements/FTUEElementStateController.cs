using Corvane.Backend.Player;
using Corvane.Meta.Tutorial;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>
/// Shows one of two looks of an element, and tells bindings which. Whenever the tutorial goes on the element is there for the player: nothing is
/// kept from anybody. Pages that want to know can ask whether its conditions hold.
/// </summary>
public sealed class FTUEElementStateController : Component
{
    private readonly SceneObject? m_enabledStateObject;
    private readonly SceneObject? m_disabledStateObject;
    private readonly FTUEPhase m_phaseCompletePrerequisite = FTUEPhase.None;
    private readonly FTUEPhase m_phaseIncompletePrerequisite = FTUEPhase.None;
    private readonly FTUEPhase m_phaseActivePrerequisite = FTUEPhase.None;
    private readonly CounterPrerequisite[] m_counterPrerequisites = [];

    public Bindable<bool> ActiveState { get; } = new();

    public void SetActiveState(bool active)
    {
        ActiveState.Value = active;
        m_enabledStateObject.OrNull()?.SetActive(active);
        m_disabledStateObject.OrNull()?.SetActive(!active);
    }

    public bool PhasePrerequisitesValid() => FTUEManager.Instance.OrNull() is { } tutorial
        && (m_phaseIncompletePrerequisite == FTUEPhase.None || !tutorial.IsPhaseComplete(m_phaseIncompletePrerequisite))
        && (m_phaseActivePrerequisite == FTUEPhase.None || tutorial.IsPhaseActive(m_phaseActivePrerequisite))
        && (m_phaseCompletePrerequisite == FTUEPhase.None || tutorial.IsPhaseComplete(m_phaseCompletePrerequisite));

    /// <summary>False when there is nothing to count.</summary>
    public bool CounterPrerequisitesValid() => m_counterPrerequisites.Length > 0 && PlayerStateManager.Instance.OrNull()?.LocalPlayerState is { } player
        && Array.TrueForAll(m_counterPrerequisites, one => player.GetCounterState(one.Counter).Value >= one.Threshold);

    protected override void OnEnable()
    {
        if (FTUEManager.Instance is { } tutorial)
        {
            tutorial.OnFTUEPhaseStarted += Refresh;
            tutorial.OnCompletePhasesChanged += Refresh;
        }
        Refresh();
    }

    protected override void OnDisable()
    {
        if (FTUEManager.Instance is { } tutorial)
        {
            tutorial.OnFTUEPhaseStarted -= Refresh;
            tutorial.OnCompletePhasesChanged -= Refresh;
        }
    }

    private void Refresh() => SetActiveState(true);

    /// <summary>How far one of the player's counters has to have come.</summary>
    public sealed class CounterPrerequisite
    {
        internal readonly Counters Counter;
        internal readonly int Threshold;
    }
}
