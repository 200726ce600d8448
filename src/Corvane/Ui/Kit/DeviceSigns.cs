using Corvane.Input.Mapping;
using Corvane.Input.Settings;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Shows how something is done with the device that the player used last, and changes with that at once. A device without signs sees none.</summary>
public sealed class DeviceSigns : Component
{
    private readonly SceneObject? m_keys;
    private readonly SceneObject? m_gamepad;
    private readonly SceneObject? m_mouse;
    private readonly SceneObject? m_touch;

    /// <summary>For fingers that see no wheel before they come down; without it they see the same as all others.</summary>
    private readonly SceneObject? m_touchWithoutWheel;

    protected override void OnEnable()
    {
        ControlMapping.OnUpdateLastInputType += Show;
        Show(ControlMapping.LastInputType);
    }

    protected override void OnDisable() => ControlMapping.OnUpdateLastInputType -= Show;

    private void Show(InputType device)
    {
        SceneObject? shown = device switch
        {
            InputType.Keyboard or InputType.Unsupported or InputType.Unknown => m_keys,
            InputType.Mouse => m_mouse,
            InputType.Touch when SettingsManager.Instance is { SteeringScheme: not SteeringScheme.BigWheel } or { SteeringWheelEnabled: false } => m_touchWithoutWheel.OrNull() ?? m_touch,
            InputType.Touch => m_touch,
            _ => m_gamepad,
        };
        foreach (SceneObject? signs in (ReadOnlySpan<SceneObject?>)[m_keys, m_gamepad, m_mouse, m_touch, m_touchWithoutWheel])
        {
            signs.OrNull()?.SetActive(ReferenceEquals(signs, shown));
        }
    }
}
