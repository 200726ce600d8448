using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A part that a driver's kart can wear.</summary>
public sealed class ViewSlotCarPartParameters(CarPart part, Characters driver) : ViewSlotParameters((int)part)
{
    public Characters Driver => driver;

    /// <summary>A picture taken of the part; null for the one that the data names.</summary>
    public Sprite? Picture { get; init; }
}
