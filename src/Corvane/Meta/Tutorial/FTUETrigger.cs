using Corvane.Data.Progress;
using Tarvo.Enums;

namespace Corvane.Meta.Tutorial;

/// <summary>Begins the phase of the tutorial that has its name as a trigger, as soon as the object is shown, and has done its part then.</summary>
public sealed class FTUETrigger : Component
{
    private readonly bool m_triggerOnEnable = true;
    private string m_ftueTrigger = "";

    /// <summary>Takes another name, and begins what that stands for.</summary>
    public void Action_SetTriggerName(string trigger)
    {
        m_ftueTrigger = trigger;
        Activate();
    }

    /// <summary>While the server takes note of another phase it can be tried again.</summary>
    public void Activate()
    {
        FTUEPhase phase = FTUEPhaseDefinition.GetAll().LastOrDefault(one => one.Trigger == m_ftueTrigger)?.FTUEPhase ?? 0;
        if (phase != 0 && FTUEManager.Instance?.AttemptPhase(phase) == true)
        {
            Destroy(this);
        }
    }

    protected override void OnEnable()
    {
        if (m_triggerOnEnable)
        {
            Activate();
        }
    }
}
