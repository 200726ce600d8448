using Quillon;
using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>How the interface is led on this machine; it also opens the door to the player's devices.</summary>
public sealed class UIRuntimeConfiguration : ComponentSingleton<UIRuntimeConfiguration>
{
    private readonly InputBridge m_inputBridge = null!;
    private readonly BaseInputModule m_inputModule = null!;
    private readonly InputSupplier m_scrollUpInput = null!;
    private readonly InputSupplier m_scrollDownInput = null!;
    private readonly QXAudioTypes m_navigateTowardsSound;
    private readonly bool m_shouldHighlightSelection;

    public InputBridge InputBridge => m_inputBridge;

    /// <summary>What scrolls long texts, in which nothing can be selected.</summary>
    public InputSupplier ScrollUpInput => m_scrollUpInput;

    public InputSupplier ScrollDownInput => m_scrollDownInput;

    /// <summary>Heard when keys lead to another control.</summary>
    public QXAudioTypes NavigateTowardsSound => m_navigateTowardsSound;

    /// <summary>Whether keys and gamepads lead from control to control, with a frame around the selected one.</summary>
    public bool ShouldHighlightSelection => m_shouldHighlightSelection;

    protected override void Awake()
    {
        base.Awake();
        m_inputBridge.SetInputModule(m_inputModule);
        m_inputBridge.RegisterForInputUpdateEvents();
    }

    protected override void OnDestroy()
    {
        m_inputBridge.UnregisterForInputUpdateEvents();
        base.OnDestroy();
    }
}
