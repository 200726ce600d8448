namespace Corvane.Ui.Lists;

/// <summary>The same for a carousel, in which the first and the last entry too come to stand where all others do.</summary>
public sealed class QXCarouselSelection : QXScrollRectSelection
{
    protected override bool ClampTargetScrollOffset => false;
}
