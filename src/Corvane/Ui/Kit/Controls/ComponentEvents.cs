namespace Corvane.Ui.Kit;

/// <summary>Lets a scene do something when an object comes and goes.</summary>
public sealed class ComponentEvents : Component
{
    private readonly EngineEvent m_onAwake = new();
    private readonly EngineEvent m_onEnable = new();
    private readonly EngineEvent m_onDisable = new();

    protected override void Awake() => m_onAwake.Invoke();

    protected override void OnEnable() => m_onEnable.Invoke();

    protected override void OnDisable() => m_onDisable.Invoke();
}
