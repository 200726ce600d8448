using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The driver whose kart is dressed.</summary>
public sealed class CarPartsSelectParameters(Characters character) : GuiPageParameters
{
    public Characters Character => character;
}
