using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The driver whose details are shown.</summary>
public sealed class DriverInfoPageParameters(Characters characterID) : GuiPageParameters
{
    public Characters CharacterID { get; set; } = characterID;
}
