namespace Corvane.Platform;

/// <summary>Whether what happens in the game is counted anywhere. Without an address nothing is collected, kept or asked for.</summary>
public static class Analytics
{
    /// <summary>Who receives the counts; null for nobody.</summary>
    public static Uri? Receiver { get; set; }

    public static bool IsSupported => Receiver is not null;
}
