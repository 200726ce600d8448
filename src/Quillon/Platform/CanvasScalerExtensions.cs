namespace Quillon;

/// <summary>The size of a pixel in units of the interface.</summary>
public static class CanvasScalerExtensions
{
    /// <summary>-1 without a canvas, or for one that was made for no size.</summary>
    public static float GetInvertedScaleFactor(this Canvas? canvas) =>
        canvas == null || canvas.ReferenceSize.X <= 0 || canvas.ReferenceSize.Y <= 0 ? -1 : 1 / canvas.ScaleFactor;
}
