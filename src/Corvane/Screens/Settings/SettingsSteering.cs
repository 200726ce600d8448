using Corvane.Input.Settings;
using Corvane.Ui.Framework;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Screens.Settings;

/// <summary>Offers the ways to steer, and how quickly the kart answers. Several pages have it beside their own content.</summary>
public sealed class SettingsSteering : GuiPageContent
{
    public Bindable<bool> IsBigWheel { get; } = new();

    public Bindable<bool> IsMiniWheel { get; } = new();

    public Bindable<bool> IsThumbstick { get; } = new();

    public Bindable<bool> IsLowSensitivity { get; } = new();

    public Bindable<bool> IsMediumSensitivity { get; } = new();

    public Bindable<bool> IsHighSensitivity { get; } = new();

    private static SettingsManager Settings => SettingsManager.Instance!;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        UpdateBinders();
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        base.OnHide(parameters, reason);
        if (reason != UISystemClosureReason.AppRestartClose)
        {
            QXPropertyStore.SaveDelayed();
        }
    }

    public void SetSteeringSensitivityLow() => Choose(SteeringSensitivity.Low);

    public void SetSteeringSensitivityMedium() => Choose(SteeringSensitivity.Medium);

    public void SetSteeringSensitivityHigh() => Choose(SteeringSensitivity.High);

    public void SetBigWheelSteeringScheme() => Choose(SteeringScheme.BigWheel, locked: false);

    public void SetThumbstickSteeringScheme() => Choose(SteeringScheme.Thumbstick, locked: true);

    public void SetMiniWheelSteeringScheme() => Choose(SteeringScheme.MiniWheel, locked: true);

    private void Choose(SteeringSensitivity sensitivity)
    {
        Settings.SetSteeringSensitivity(sensitivity);
        UpdateBinders();
    }

    private void Choose(SteeringScheme scheme, bool locked)
    {
        Settings.SteeringPositionLocked = locked;
        Settings.SetSteeringScheme(scheme);
        UpdateBinders();
    }

    private void UpdateBinders()
    {
        (SteeringScheme scheme, SteeringSensitivity sensitivity) = (Settings.SteeringScheme, Settings.SteeringSensitivity);
        (IsBigWheel.Value, IsMiniWheel.Value, IsThumbstick.Value) = (scheme == SteeringScheme.BigWheel, scheme == SteeringScheme.MiniWheel, scheme == SteeringScheme.Thumbstick);
        (IsLowSensitivity.Value, IsMediumSensitivity.Value, IsHighSensitivity.Value) =
            (sensitivity == SteeringSensitivity.Low, sensitivity == SteeringSensitivity.Medium, sensitivity == SteeringSensitivity.High);
    }
}
