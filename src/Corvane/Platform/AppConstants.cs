namespace Corvane.Platform;

/// <summary>Numbers and names that the whole game shares.</summary>
public static class AppConstants
{
    /// <summary>By which the gatekeeper knows the game.</summary>
    public const string ProjectID = "zkr";

    /// <summary>More racers than this no race has.</summary>
    public const int MaxPlayers = 8;

    /// <summary>Stands for the state server while there is none.</summary>
    public const string OfflineUrl = "http://offline";

    /// <summary>Marks the machines on the course that can be broken.</summary>
    public const string TagGrimbot = "Grimbot";
}
