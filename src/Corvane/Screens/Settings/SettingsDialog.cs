using Corvane.Input;
using Corvane.Input.Bindings;
using Corvane.Input.Navigation;
using Corvane.Input.Settings;
using Corvane.Meta.Achievements;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Screens.Settings;

/// <summary>Lets the player change sound, vibration and what is seen of the controls, and forget everything.</summary>
public sealed class SettingsDialog : GuiPageContent
{
    private readonly QXToggleButton m_fullscreenToggle = null!;
    private readonly QXToggleButton m_vibrationToggle = null!;
    private readonly QXToggleButton m_steeringWheelToggle = null!;
    private readonly QXToggleButton m_lockPositionToggle = null!;
    private readonly QXToggleButton m_glimletControlsInvertedToggle = null!;

    /// <summary>Whether there are controls that the player may change.</summary>
    public Bindable<bool> CanRemapControls { get; } = new();

    /// <summary>Whether the player has changed some.</summary>
    public Bindable<bool> HasRemappedControls { get; } = new();

    /// <summary>Whether keys are on a row whose choice they change sideways.</summary>
    public Bindable<bool> IsChoiceRowSelected { get; } = new();

    private static SettingsManager Settings => SettingsManager.Instance!;

    private static ActiveGameInputBindings? Controls => QXInputModule.Current.OrNull()?.GetInputMonitor<InputMonitor>().OrNull()?.CurrentBindings;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_fullscreenToggle.IsOn = Screen.IsFullscreen;
        m_vibrationToggle.IsOn = Settings.VibrationEnabled;
        m_glimletControlsInvertedToggle.IsOn = Settings.GlimletControlsInverted;
        UpdateControlsUI();
        Settings.OnSteeringSchemeChanged += UpdateControlsUI;
        AtHide(() => Settings.OnSteeringSchemeChanged -= UpdateControlsUI);
        if (QXSelectableController.Instance.OrNull() is { } selection)
        {
            selection.OnSelect += ShowHintsFor;
            AtHide(() => selection.OnSelect -= ShowHintsFor);
        }
        QXDeveloperDiagnostics.AddHandler(DiagnosticsHandler);
        AtHide(() => QXDeveloperDiagnostics.RemoveHandler(DiagnosticsHandler));
        if (Controls is { } controls)
        {
            CheckControls(controls.CurrentInputBindings);
            controls.OnCurrentInputBindingsUpdate += CheckControls;
            AtHide(() => controls.OnCurrentInputBindingsUpdate -= CheckControls);
        }
    }

    /// <summary>What was changed is kept at once, also if the game does not end well. A game that begins anew saves by itself.</summary>
    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        base.OnHide(parameters, reason);
        if (reason != UISystemClosureReason.AppRestartClose)
        {
            QXPropertyStore.SaveDelayed();
        }
    }

    public void ToggleFullscreen(bool on) => Screen.IsFullscreen = on;

    public void ToggleVibration(bool on) => Settings.VibrationEnabled = on;

    public void ToggleGlimletControlsInverted(bool on) => Settings.SetGlimletControlsInverted(on);

    public void ToggleSteeringWheel(bool on) => Settings.SteeringWheelEnabled = on;

    /// <summary>Keeps the big wheel where it is, also when the finger leaves it at a side.</summary>
    public void ToggleSteeringPositionLocked(bool on) => Settings.SteeringPositionLocked = on;

    public void Action_RemapControls() => DialogSystem.Instance.ShowPage(DialogPageIdentifier.control_remapping);

    /// <summary>The dialog that asks for new controls offers the same, but there each key is an answer. The one pressed here is still being read.</summary>
    public void Action_TakeUsualControls() => RoutineUtils.OnFrameEnd(static () =>
    {
        if (Controls is { } controls)
        {
            controls.Restore(controls.Usual);
        }
    });

    public void ReplayTutorialPressed() => AppFlow.Instance!.ReloadGame(forceFtue: true);

    /// <summary>Asks once more whether the player may be counted.</summary>
    public void Action_TriggerAnalyticsConsentFlow()
    {
        if (ProcessManager.GetSystemSafe<AnalyticsConsent>()?.TryTriggerConsentFlow(forceRetry: true) != true)
        {
            QXOutput.LogError("The Analytics consent flow has not triggered.");
        }
    }

    /// <summary>All achievements can be reached anew. What the player has done before counts for them at the next news from the server.</summary>
    public void ResetGameCenterAchievements() => ProcessManager.GetSystemSafe<AchievementsManager>()?.Forget();

    public void DeleteAllDataPressed() => DataDeletion.Ask();

    public void Action_Close() => ParentPage.Close();

    private static void DiagnosticsHandler(IDictionary<string, string> diagnostics) =>
        diagnostics["Last Added Controller Name"] = QXInputModule.Current.OrNull()?.ControllerProvider?.LastAddedControllerName ?? "N/A";

    private void ShowHintsFor(Selectable control) => IsChoiceRowSelected.Value = control is ChoiceRow;

    private void CheckControls(List<GameInputBinding> sets) =>
        (CanRemapControls.Value, HasRemappedControls.Value) = (sets.Exists(static set => set.AllowRemapping), sets.Exists(static set => set.IsRemapped));

    /// <summary>Another way to steer keeps its wheel in its own way.</summary>
    private void UpdateControlsUI()
    {
        m_steeringWheelToggle.IsOn = Settings.SteeringWheelEnabled;
        m_lockPositionToggle.IsOn = Settings.SteeringPositionLocked;
    }
}
