using static Corvane.Ui.Framework.QXButtonHighlightCustomisations;

namespace Corvane.Ui.Framework;

/// <summary>Takes the next control's colour by way of those that the eye expects between the two.</summary>
public sealed class OnUISelectionSwapColour : ModifiedOnUISelection
{
    public override void OnHighlightUpdated(ButtonHighlightChangeSource previous, ButtonHighlightChangeSource current, float lerpValue) =>
        GetComponent<Graphic>()!.Colour = LABColor.Lerp(previous.Colour, current.Colour, lerpValue) with { A = float.Lerp(previous.Colour.A, current.Colour.A, lerpValue) };
}
