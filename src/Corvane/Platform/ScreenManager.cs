namespace Corvane.Platform;

/// <summary>Knows how the screen is held. A window counts as landscape whatever its shape.</summary>
public sealed class ScreenManager : ComponentSingleton<ScreenManager>
{
    /// <summary>Comes when the screen was turned.</summary>
    public FastAction? OnOrientationChange { get; set; }

    /// <summary>For which way of holding the screen pages are laid out.</summary>
    public UIOrientation Orientation => UIOrientation.Landscape;

    /// <summary>Whether something covers an edge of the screen.</summary>
    public static bool ScreenHasSafeArea() => QXEngineCore.DoesThisDeviceHaveASafeArea();
}
