using Corvane.Data.Drivers;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>What the parts of a kart add. They are read anew each time.</summary>
public sealed class CarPartsStatModifier(IReadOnlyDictionary<CarPartType, CarPart> carParts) : IStatModifier
{
    public (int First, int Second) GetStatValues(GachaCardType type)
    {
        (int first, int second) = (0, 0);
        foreach (CarPart part in carParts.Values)
        {
            (int addedFirst, int addedSecond) = CarPartDefinition.Get(part)?.GetDisplayedStatValues(type) ?? default;
            (first, second) = (first + addedFirst, second + addedSecond);
        }
        return (first, second);
    }
}
