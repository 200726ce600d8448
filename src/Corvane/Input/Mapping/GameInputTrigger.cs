using Tarvo.Enums;

namespace Corvane.Input.Mapping;

/// <summary>Makes a game input do what the scene says.</summary>
public sealed class GameInputTrigger : Component
{
    private readonly GameInput m_gameInput;

    // the odd spelling is the one that scenes use
    private InputTrigger m_intputTrigger = InputTrigger.Held;

    public EngineEvent<float> OnGameInput { get; } = new();

    protected override void OnEnable() => ControlMapping.Subscribe(m_gameInput, Forward, m_intputTrigger);

    protected override void OnDisable() => ControlMapping.Unsubscribe(m_gameInput, Forward);

    private void Forward(float value) => OnGameInput.Invoke(value);
}
