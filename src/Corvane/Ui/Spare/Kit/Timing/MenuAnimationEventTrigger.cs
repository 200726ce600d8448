namespace Corvane.Ui.Kit;

/// <summary>Lets an animation clip set off what the scene binds here.</summary>
public sealed class MenuAnimationEventTrigger : Component
{
    private readonly EngineEvent m_onAnimationTrigger = new();

    public void TriggerMenuEvent() => m_onAnimationTrigger.Invoke();
}
