using Corvane.Backend.Player;

namespace Corvane.Screens.App;

/// <summary>The player to show.</summary>
public sealed class ViewAccountParameters(PlayerState player) : ViewParameters
{
    public PlayerState Player => player;
}
