using static Corvane.Ui.Framework.QXButtonHighlightCustomisations;

namespace Corvane.Ui.Framework;

/// <summary>Takes the next control's picture half way.</summary>
public sealed class OnUISelectionSwapSprite : ModifiedOnUISelection
{
    public override void OnHighlightUpdated(ButtonHighlightChangeSource previous, ButtonHighlightChangeSource current, float lerpValue)
    {
        Image image = GetComponent<Image>()!;
        ButtonHighlightChangeSource look = lerpValue < 0.5f ? previous : current;
        (image.Sprite, image.ScaleBorder, image.Material) = (look.Sprite, look.ScaleBorder, look.Material);
    }
}
