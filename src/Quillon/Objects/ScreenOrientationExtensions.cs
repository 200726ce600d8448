/*
 * Counts both landscape directions as landscape; any other orientation gives false.
 */
namespace Quillon.Objects;

public static class ScreenOrientationExtensions
{
    public static bool IsLandscape(this ScreenOrientation orientation) => orientation is ScreenOrientation.LandscapeLeft or ScreenOrientation.LandscapeRight;
}
