using Corvane.Ui.Framework;

namespace Corvane.Screens.Seasons;

/// <summary>What begins the race after all.</summary>
public sealed class SeasonEndSoonDialogParameters(Action confirmStartGameAction) : GuiPageParameters
{
    public Action ConfirmStartGameAction => confirmStartGameAction;
}
