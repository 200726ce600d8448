using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A part that a kart can wear, with its picture.</summary>
public sealed class ViewSlotParameters(CarPart part, Sprite? picture) : ViewParameters
{
    public CarPart Part => part;

    public Sprite? Picture => picture;
}
