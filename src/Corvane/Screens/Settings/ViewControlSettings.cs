using Corvane.Input;
using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Corvane.Input.Settings;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Settings;

/// <summary>Shows the ways to steer with a finger or the mouse while the player uses one of them, marks the chosen one, and offers what the gamepad can do.</summary>
public sealed class ViewControlSettings : Component
{
    private readonly SceneObject m_steeringSchemeSettings = null!;
    private readonly SceneObject m_toggleWheelSetting = null!;
    private readonly SceneObject m_vibrationSetting = null!;
    private readonly QXButton? m_bigWheelSelectorButton;
    private readonly QXButton? m_thumbstickSelectorButton;
    private readonly QXButton? m_miniWheelSelectorButton;
    private SettingsManager m_settingsManager = null!;

    /// <remarks>The held mouse button is a finger to the game, so a mouse counts as touch here.</remarks>
    public void ReconfigureControlSettings(InputType lastInputType)
    {
        SteeringScheme scheme = m_settingsManager.SteeringScheme;
        bool points = lastInputType is InputType.Touch or InputType.Mouse;
        m_steeringSchemeSettings.SetActive(points);
        m_toggleWheelSetting.SetActive(points && scheme == SteeringScheme.BigWheel);
        m_vibrationSetting.SetActive(VibrationManager.IsAvailable);
        Mark(m_bigWheelSelectorButton, SteeringScheme.BigWheel);
        Mark(m_thumbstickSelectorButton, SteeringScheme.Thumbstick);
        Mark(m_miniWheelSelectorButton, SteeringScheme.MiniWheel);

        void Mark(QXButton? button, SteeringScheme own)
        {
            if (button.OrNull() is { } selector)
            {
                selector.Interactable = scheme != own;
            }
        }
    }

    protected override void OnEnable()
    {
        m_settingsManager = SettingsManager.Instance!;
        Reconfigure();
        ControlMapping.OnUpdateLastInputType += ReconfigureControlSettings;
        m_settingsManager.OnSteeringSchemeChanged += Reconfigure;
        QXInputModule.Current!.ControllerProvider!.OnControllerConnectionUpdate += Reconfigure;
    }

    protected override void OnDisable()
    {
        ControlMapping.OnUpdateLastInputType -= ReconfigureControlSettings;
        m_settingsManager.OnSteeringSchemeChanged -= Reconfigure;
        if (QXInputModule.Current.OrNull()?.ControllerProvider is { } controllers)
        {
            controllers.OnControllerConnectionUpdate -= Reconfigure;
        }
    }

    private void Reconfigure() => ReconfigureControlSettings(ControlMapping.LastInputType);
}
