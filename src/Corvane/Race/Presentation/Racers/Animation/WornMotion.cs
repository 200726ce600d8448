namespace Corvane.Race.Presentation;

/// <summary>How something moves that a driver wears.</summary>
public enum WornMotion
{
    /// <summary>Hangs back and swings.</summary>
    Sways,

    /// <summary>Beats faster with the speed.</summary>
    Flaps,

    /// <summary>Rises on the side to which the driver steers.</summary>
    Signals,
}
