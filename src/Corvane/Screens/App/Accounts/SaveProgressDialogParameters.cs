using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>What goes on once the dialog has gone, whatever the player chose.</summary>
public sealed class SaveProgressDialogParameters(Action? onHide) : GuiPageParameters
{
    public Action? OnHide => onHide;
}
