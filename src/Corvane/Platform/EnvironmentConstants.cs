namespace Corvane.Platform;

/// <summary>Where the game's servers are, and how they know it.</summary>
public static class EnvironmentConstants
{
    /// <summary>Under which name the counts of the game are filed, until the gatekeeper gives another.</summary>
    public const string EnvironmentGameId = "corvane";
}
