namespace Corvane.Ui.Kit;

/// <summary>Gives what a scene lets happen a name, so that several buttons and clips can ask for it.</summary>
public class SceneEventInvoker : Component
{
    private readonly EngineEvent m_eventToInvoke = new();

    public virtual void InvokeSceneEventSafe() => m_eventToInvoke.Invoke();
}
