using static Corvane.Ui.Framework.QXButtonHighlightCustomisations;

namespace Corvane.Ui.Framework;

/// <summary>Lets its element reach as far beyond the control as the look says.</summary>
public sealed class OnUISelectionResize : ModifiedOnUISelection
{
    public override void OnHighlightUpdated(ButtonHighlightChangeSource previous, ButtonHighlightChangeSource current, float lerpValue)
    {
        var margin = Vector4.Lerp(previous.Margin, current.Margin, lerpValue);
        var element = (RectTransform)Transform;
        (element.OffsetMin, element.OffsetMax) = (new Vector2(-margin.X, -margin.Y), new Vector2(margin.Z, margin.W));
    }
}
