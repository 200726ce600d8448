using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Parts that a player has just got for one driver's kart, all of one kind.</summary>
public sealed class ViewCarPartsUnlockParameters(Characters character, CarPartCategory carPartCategory, IReadOnlyList<CarPart> carParts) : ViewParameters
{
    public Characters Character => character;

    public CarPartCategory CarPartCategory => carPartCategory;

    public IReadOnlyList<CarPart> CarParts => carParts;
}
