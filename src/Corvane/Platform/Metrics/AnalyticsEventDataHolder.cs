namespace Corvane.Platform.Metrics;

/// <summary>An event that waits to be sent.</summary>
/// <param name="data">As its receiver reads it, in JSON.</param>
/// <param name="category">What it waits for.</param>
/// <param name="canBeSentEarly">It waits for no consent.</param>
internal sealed class AnalyticsEventDataHolder(string data, int category, bool canBeSentEarly)
{
    /// <summary>To be sent as soon as possible.</summary>
    public const int Due = 0;

    /// <summary>To be sent with enough others.</summary>
    public const int Automatic = -1;

    public string Data => data;

    public bool CanBeSentEarly => canBeSentEarly;

    /// <summary><see cref="Due"/>, <see cref="Automatic"/>, or what a caller has chosen.</summary>
    public int Category { get; set; } = category;

    /// <summary>How often it could not be sent.</summary>
    public int Attempts { get; set; }

    /// <summary>That was too often: it is sent once more when the game starts the next time.</summary>
    public bool IsSetAside { get; set; }
}
