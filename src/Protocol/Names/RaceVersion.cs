namespace Protocol;

/// <summary>By these numbers a game says, when it logs in and to friends in a room, whom and what it can show in a race.</summary>
public static class RaceVersion
{
    /// <summary>Such games take each driver in the definitions for one whose model they have, and break down over others. They are told of no variants.</summary>
    public const int WithoutVariants = 1366331863;

    /// <summary>Goes up when older games cannot show what friends bring into a room.</summary>
    public const int Current = WithoutVariants + 1;
}
