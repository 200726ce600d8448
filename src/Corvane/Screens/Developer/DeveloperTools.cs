namespace Corvane.Screens.Developer;

/// <summary>Whether this game has what only developers get: pages that are hard to come by, made-up boards, another speed of time.</summary>
public static class DeveloperTools
{
    /// <summary>Set once, by the program's start.</summary>
    public static bool AreOpen { get; set; }
}
