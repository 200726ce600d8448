namespace Corvane.Platform;

/// <summary>Knows what kind of device the game runs on.</summary>
public static class SupportedDevices
{
    private const float RatioTolerance = 0.01f;

    /// <summary>Whether the window has the shape of a tablet, upright or lying, so that it is narrower than pages are made for.</summary>
    public static bool IsRatioIpad()
    {
        float ratio = (float)Screen.Width / Math.Max(1, Screen.Height);
        return Math.Abs(ratio - (4f / 3)) < RatioTolerance || Math.Abs(ratio - (3f / 4)) < RatioTolerance;
    }
}
