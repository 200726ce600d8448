using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The driver whose cards are improved.</summary>
public sealed class UpgradeDialogParameters(Characters characterID) : GuiPageParameters
{
    public Characters CharacterID => characterID;
}
