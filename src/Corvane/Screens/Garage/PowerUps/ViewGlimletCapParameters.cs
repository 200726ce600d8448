using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>How the cap of a power-up looks.</summary>
public sealed class ViewGlimletCapParameters : ViewParameters
{
    public Rarities Rarity { get; init; }

    /// <summary>The power-up is taken along, or shown right now.</summary>
    public bool IsLit { get; init; }

    /// <summary>Its place in the set is made for what is as rare.</summary>
    public bool IsActivated { get; init; }
}
