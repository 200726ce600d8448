using Corvane.Backend.Player;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Profile;

/// <summary>Whose profile to show; the player's own without a state.</summary>
public sealed class PlayerProfileDialogParameters(PlayerState? playerState = null) : GuiPageParameters
{
    public PlayerState? PlayerState => playerState;
}
