namespace Corvane.Ui.Kit;

/// <summary>How a canvas fits the window while the screen is held one way.</summary>
public sealed class OrientationSpecificCanvasScalerScreenMatchMode
{
    public ScreenMatchMode ScreenMatchModeToUse { get; private set; } = ScreenMatchMode.Expand;

    public float MatchWidthOrHeight { get; private set; } = 1;

    /// <summary>Whether the canvas was made for a screen held the other way.</summary>
    public bool FlipReferenceResolution { get; private set; }
}
