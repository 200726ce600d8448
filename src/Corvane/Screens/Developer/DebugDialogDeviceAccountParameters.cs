using Corvane.Ui.Framework;

namespace Corvane.Screens.Developer;

/// <param name="placeholder">Stands in the field until something is typed.</param>
/// <param name="onConfirm">Takes what was typed.</param>
public sealed class DebugDialogDeviceAccountParameters(string placeholder, Action<string> onConfirm) : GuiPageParameters
{
    public string PlaceholderText => placeholder;

    public Action<string> OnConfirm => onConfirm;
}
