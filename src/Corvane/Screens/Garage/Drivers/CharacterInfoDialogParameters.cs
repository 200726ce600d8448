using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The driver who is introduced.</summary>
public sealed class CharacterInfoDialogParameters(Characters character) : GuiPageParameters
{
    public Characters Character => character;
}
