using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Somebody who goes together with a driver.</summary>
/// <param name="character">0 for a place that nobody takes.</param>
public sealed class ViewSynergyTeammateParameters(Characters character) : ViewParameters
{
    public Characters Character => character;

    /// <summary>Whether its variants go together with the driver, too.</summary>
    public bool IncludesVariants { get; init; }

    /// <summary>Whether it is on offer yet.</summary>
    public bool Available { get; init; }
}
