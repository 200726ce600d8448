/*
 * Sets a canvas's match mode, match value and reference size from one of two settings objects,
 * chosen by orientation at each evaluation. Without a canvas it does nothing.
 */
using Corvane.Platform;

namespace Corvane.Ui.Kit;

/// <summary>Fits a canvas to the window in another way for each way of holding the screen.</summary>
public sealed class QXOrientationSpecificCanvasScalerSettings : OrientationSpecific
{
    private readonly Canvas? m_canvasScaler;
    private readonly OrientationSpecificCanvasScalerScreenMatchMode m_landscapeSettings = new();
    private readonly OrientationSpecificCanvasScalerScreenMatchMode m_portraitSettings = new();
    private Vector2? m_referenceResolution;

    protected override void Evaluate(ScreenManager screen)
    {
        if (m_canvasScaler.OrNull() is not { } canvas)
        {
            return;
        }
        // Remembered at the first evaluation, because the canvas's own value is overwritten below.
        // Read afresh, a flipped 1920 by 1080 would be 1080 by 1920 and flip back next time.
        Vector2 size = m_referenceResolution ??= canvas.ReferenceSize;
        OrientationSpecificCanvasScalerScreenMatchMode settings = screen.Orientation == UIOrientation.Landscape ? m_landscapeSettings : m_portraitSettings;
        canvas.ScreenMatchMode = settings.ScreenMatchModeToUse;
        canvas.MatchWidthOrHeight = settings.MatchWidthOrHeight;
        canvas.ReferenceSize = settings.FlipReferenceResolution ? new Vector2(size.Y, size.X) : size;
    }
}
