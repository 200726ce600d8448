using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>What goes on once the player is set up.</summary>
public sealed class FirstBootDialogParameters(Action onFirstBootDialogCompleted) : GuiPageParameters
{
    public Action OnFirstBootDialogCompleted => onFirstBootDialogCompleted;
}
