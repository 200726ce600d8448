using Corvane.Backend.Player;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Somebody else's set of power-ups.</summary>
public sealed class ViewRemoteGlimletLoadoutParameters(PlayerState playerState, IReadOnlyList<Glimlet> glimlets) : ViewParameters
{
    public PlayerState PlayerState => playerState;

    /// <summary>The power-ups in the order of their places.</summary>
    public IReadOnlyList<Glimlet> Glimlets => glimlets;

    /// <summary>The level that all of them have in the race; 0 for their own.</summary>
    public int GlimletLevelOverride { get; init; }
}
