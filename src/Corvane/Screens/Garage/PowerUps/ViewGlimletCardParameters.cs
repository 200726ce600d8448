using Corvane.Backend.Player;

namespace Corvane.Screens.Garage;

/// <summary>What a player has made of a power-up.</summary>
public sealed class ViewGlimletCardParameters(GlimletState glimletState, int glimletLevelOverride = 0) : ViewParameters
{
    public GlimletState GlimletState => glimletState;

    /// <summary>The level that is shown in place of the player's; 0 for the player's.</summary>
    public int GlimletLevelOverride => glimletLevelOverride;

    /// <summary>It lies in the rivals' set, which does not tell how far the player has come.</summary>
    public bool IsRivals { get; init; }
}
