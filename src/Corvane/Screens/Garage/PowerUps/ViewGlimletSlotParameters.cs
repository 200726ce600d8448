using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>How rare a power-up may be in a place.</summary>
public sealed class ViewGlimletSlotParameters(Rarities rarity) : ViewParameters
{
    public Rarities Rarity => rarity;
}
