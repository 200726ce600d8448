namespace Quillon.Objects;

public static class ScreenExtensions
{
    /// <summary>Pixels an inch.</summary>
    public static float DPI => Screen.Dpi;
}

public static class ScreenOrientationExtensions
{
    public static bool IsLandscape(this ScreenOrientation orientation) => orientation is ScreenOrientation.LandscapeLeft or ScreenOrientation.LandscapeRight;
}
