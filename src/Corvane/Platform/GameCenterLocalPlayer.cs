namespace Corvane.Platform;

/// <summary>The player whom the platform knows on this device, and what it does not let the player do.</summary>
/// <param name="GamePlayerID">By which the servers know the player.</param>
/// <param name="DisplayName">The player's name, also in the game.</param>
public sealed record GameCenterLocalPlayer(string GamePlayerID, string DisplayName)
{
    /// <summary>The player is a child.</summary>
    public bool Underage { get; init; }

    /// <summary>The player may not race against others.</summary>
    public bool MultiplayerGamingRestricted { get; init; }
}
