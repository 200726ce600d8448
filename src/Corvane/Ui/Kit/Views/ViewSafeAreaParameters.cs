using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>The part of the screen that nothing covers: by units from the lower left corner, and by shares.</summary>
public sealed class ViewSafeAreaParameters(Vector2 offsetMin, Vector2 offsetMax, Vector2 anchorMin, Vector2 anchorMax) : ViewParameters
{
    public Vector2 OffsetMin => offsetMin;

    public Vector2 OffsetMax => offsetMax;

    public Vector2 AnchorMin => anchorMin;

    public Vector2 AnchorMax => anchorMax;
}
