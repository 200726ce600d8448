namespace Corvane.Ui.Framework;

/// <summary>Takes the next control's picture half way.</summary>
public sealed class OnUISelectionSwapSprite : ModifiedOnUISelection
{
    public override void OnHighlightUpdated(QXButtonHighlightCustomisations previous, QXButtonHighlightCustomisations current, float lerpValue)
    {
        Image image = GetComponent<Image>()!;
        (image.Sprite, image.ScaleBorder) = lerpValue < 0.5f ? (previous.Sprite, previous.ScaleBorder) : (current.Sprite, current.ScaleBorder);
    }
}
