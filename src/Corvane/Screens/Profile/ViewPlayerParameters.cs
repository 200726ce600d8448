using Corvane.Backend.Player;

namespace Corvane.Screens.Profile;

/// <param name="playerState">Whom to show; null for the player of this device.</param>
public sealed class ViewPlayerParameters(PlayerState? playerState = null) : ViewParameters
{
    public PlayerState? PlayerState => playerState;
}
