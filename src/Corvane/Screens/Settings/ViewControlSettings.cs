using Corvane.Input;
using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Corvane.Input.Settings;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Settings;

/// <summary>Shows the ways to steer with a finger or the mouse while the player uses one of them, and offers what the gamepad can do.</summary>
public sealed class ViewControlSettings : Component
{
    private readonly SceneObject m_steeringSchemeSettings = null!;
    private readonly SceneObject m_toggleWheelSetting = null!;
    private readonly SceneObject m_vibrationSetting = null!;
    private SettingsManager m_settingsManager = null!;

    /// <remarks>The held mouse button is a finger to the game, so a mouse counts as touch here.</remarks>
    public void ReconfigureControlSettings(InputType lastInputType)
    {
        bool points = lastInputType is InputType.Touch or InputType.Mouse;
        m_steeringSchemeSettings.SetActive(points);
        m_toggleWheelSetting.SetActive(points && m_settingsManager.SteeringScheme == SteeringScheme.BigWheel);
        m_vibrationSetting.SetActive(VibrationManager.IsAvailable);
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
