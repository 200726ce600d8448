using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <param name="callback">Takes the place that the player chooses.</param>
public sealed class LocationSelectionDialogParameters(Action<Location> callback) : GuiPageParameters
{
    public Action<Location> Callback => callback;
}
