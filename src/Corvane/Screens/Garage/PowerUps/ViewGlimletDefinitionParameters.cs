using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Which power-up a card shows.</summary>
public class ViewGlimletDefinitionParameters(Glimlet glimlet) : ViewParameters
{
    public Glimlet Glimlet => glimlet;

    /// <summary>The set in which the power-up is looked for; 0 for the one in use.</summary>
    public GlimletLoadout GlimletLoadout { get; init; }

    /// <summary>The level that is shown in place of its owner's; 0 for the owner's.</summary>
    public int GlimletLevelOverride { get; init; }
}
