using Corvane.Backend.Player;

namespace Corvane.Screens.App;

/// <summary>The player to show.</summary>
/// <param name="player">The progress.</param>
/// <param name="name">Empty where only the account's number is known.</param>
public sealed class ViewAccountParameters(PlayerState player, string name = "") : ViewParameters
{
    public string Name => name;

    public PlayerState Player => player;
}
