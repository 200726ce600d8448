using Corvane.Input;
using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Corvane.Input.Settings;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Settings;

/// <summary>Offers what the chosen way to steer with a finger or the mouse knows, and what the gamepad can do.</summary>
public sealed class ViewControlSettings : Component
{
    private readonly SceneObject m_steeringSchemeSettings = null!;
    private readonly SceneObject m_toggleWheelSetting = null!;
    private readonly SceneObject m_sensitivitySetting = null!;
    private readonly SceneObject m_vibrationSetting = null!;
    private SettingsManager m_settingsManager = null!;

    protected override void OnEnable()
    {
        m_settingsManager = SettingsManager.Instance!;
        Reconfigure();
        m_settingsManager.OnSteeringSchemeChanged += Reconfigure;
        ControlMapping.OnUpdateLastInputType += ReconfigureFor;
        QXInputModule.Current!.ControllerProvider!.OnControllerConnectionUpdate += Reconfigure;
    }

    protected override void OnDisable()
    {
        m_settingsManager.OnSteeringSchemeChanged -= Reconfigure;
        ControlMapping.OnUpdateLastInputType -= ReconfigureFor;
        if (QXInputModule.Current.OrNull()?.ControllerProvider is { } controllers)
        {
            controllers.OnControllerConnectionUpdate -= Reconfigure;
        }
    }

    private void ReconfigureFor(InputType device) => Reconfigure();

    /// <summary>Keys and gamepads know one way to steer.</summary>
    private void Reconfigure()
    {
        bool hasBigWheel = m_settingsManager.SteeringScheme == SteeringScheme.BigWheel;
        m_steeringSchemeSettings.SetActive(ControlMapping.LastInputType is InputType.Touch or InputType.Mouse);
        m_toggleWheelSetting.SetActive(hasBigWheel);
        m_sensitivitySetting.SetActive(hasBigWheel || ControlMapping.LastInputType != InputType.Touch);     // many click here and drive with keys or a gamepad
        m_vibrationSetting.SetActive(VibrationManager.IsAvailable);
    }
}
