using Corvane.Meta.Roster;

namespace Corvane.Screens.Garage;

/// <summary>A set of the player's power-ups.</summary>
public sealed class ViewGlimletLoadoutParameters(GlimletManager.CachedGlimletSlot[] glimletSlots) : ViewParameters
{
    public GlimletManager.CachedGlimletSlot[] GlimletSlots => glimletSlots;

    /// <summary>The level that all of them have in the race; 0 for their own.</summary>
    public int GlimletLevelOverride { get; init; }
}
