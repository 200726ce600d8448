namespace Quillon.Objects;

public static class ScreenExtensions
{
    /// <summary>Pixels an inch.</summary>
    public static float DPI => Screen.Dpi;
}
