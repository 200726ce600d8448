namespace Quillon;

/// <summary>The size of a pixel in units of the interface.</summary>
public static class CanvasScalerExtensions
{
    /// <summary>Canvases show the whole reference size. -1 without one.</summary>
    public static float GetInvertedScaleFactor(this Canvas? canvas) =>
        canvas == null ? -1 : GetInvertedScaleFactor(canvas.ReferenceSize, ScreenMatchMode.Expand);

    /// <param name="referenceResolution">The picture for which the interface was made.</param>
    /// <param name="screenMatchMode">How it is fitted.</param>
    /// <param name="match">From 0, only the width counts, to 1, only the height does.</param>
    public static float GetInvertedScaleFactor(Vector2 referenceResolution, ScreenMatchMode screenMatchMode, float match = 0)
    {
        if (referenceResolution.X <= 0 || referenceResolution.Y <= 0)
        {
            return -1;
        }
        (float width, float height) = (referenceResolution.X / Screen.Width, referenceResolution.Y / Screen.Height);
        switch (screenMatchMode)
        {
            case ScreenMatchMode.MatchWidthOrHeight:
                return MathF.Log2(float.Lerp(float.Exp2(width), float.Exp2(height), Math.Clamp(match, 0, 1)));
            case ScreenMatchMode.Expand:
                return Math.Max(width, height);
            case ScreenMatchMode.Shrink:
                return Math.Min(width, height);
            default:
                QXOutput.LogError($"Screen match mode {screenMatchMode} is not supported yet.");
                return -1;
        }
    }
}
