using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A part that a kart can wear.</summary>
public sealed class ViewSlotCarPartParameters(CarPart part) : ViewSlotParameters((int)part)
{
    /// <summary>A picture taken of the part; null for the one that the data names.</summary>
    public Sprite? Picture { get; init; }
}
