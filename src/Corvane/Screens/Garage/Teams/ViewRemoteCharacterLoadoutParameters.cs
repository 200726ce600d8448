using Corvane.Backend.Player;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Somebody else's team.</summary>
public sealed class ViewRemoteCharacterLoadoutParameters(PlayerState playerState, IReadOnlyList<Characters> characters) : ViewParameters
{
    public PlayerState PlayerState => playerState;

    /// <summary>The drivers in the order of their places.</summary>
    public IReadOnlyList<Characters> Characters => characters;

    /// <summary>The first driver races alone.</summary>
    public bool SoloMode { get; init; }
}
