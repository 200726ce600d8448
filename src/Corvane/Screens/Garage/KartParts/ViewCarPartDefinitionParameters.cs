using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Which kart part a card shows.</summary>
public sealed class ViewCarPartDefinitionParameters(CarPart carPart) : ViewParameters
{
    public CarPart CarPart => carPart;
}
