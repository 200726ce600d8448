using Corvane.Input.Mapping;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Settings;

/// <summary>Says with what kind of device the player leads the menus, for what only one of them needs.</summary>
public sealed class ViewInputType : ViewBase
{
    public Bindable<InputType> LastInputType { get; } = new();

    /// <summary>The player points at things.</summary>
    public Bindable<bool> ShowTouchUI { get; } = new();

    /// <summary>Something is always selected.</summary>
    public Bindable<bool> ShowControllerUI { get; } = new();

    /// <summary>The device has too few buttons for all of the game.</summary>
    public Bindable<bool> ControllerLimited { get; } = new();

    protected override void OnEnable()
    {
        InputBridge.OnUpdateLastInputType += UpdateLastInputType;
        Setup(null);
    }

    protected override void OnDisable() => InputBridge.OnUpdateLastInputType -= UpdateLastInputType;

    protected override void OnSetup(ViewParameters? viewParams) => UpdateLastInputType(ControlMapping.LastInputType);

    private void UpdateLastInputType(InputType inputType)
    {
        LastInputType.Value = inputType;
        ShowControllerUI.Value = UIRuntimeConfiguration.Instance!.InputBridge.DoesInputTypeRequireSelection(inputType);
        ShowTouchUI.Value = !ShowControllerUI;
        ControllerLimited.Value = inputType == InputType.Remote;
    }
}
