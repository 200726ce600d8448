using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>The driver who can be won.</summary>
public sealed class CharacterRewardAlertDialogParameters(Characters character) : GuiPageParameters
{
    public Characters Character => character;
}
