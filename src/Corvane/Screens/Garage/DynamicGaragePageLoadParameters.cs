using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>With which part of the garage, and on whose team, the page opens.</summary>
public sealed class DynamicGaragePageLoadParameters : DynamicPageLoadParameters
{
    /// <summary>The player is about to race alone, so that nobody goes together with anybody.</summary>
    public bool IsSoloMode { get; init; }

    public CharacterLoadout TargetCharacterLoadout { get; init; } = CharacterLoadout.Loadout1;
}
