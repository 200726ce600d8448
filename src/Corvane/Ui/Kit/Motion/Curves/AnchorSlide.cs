namespace Corvane.Ui.Kit;

/// <summary>The way on which a panel slides into its parent, by its anchors.</summary>
/// <param name="direction">Where the panel goes on its way in.</param>
/// <param name="trailing">Where the edge that trails has its anchor outside and inside; null for just outside, and for the end of the parent.</param>
/// <param name="leading">The same for the leading edge.</param>
public sealed class AnchorSlide(AnchorSlide.SlideDirection direction, (float? Outside, float? Inside) trailing = default, (float? Outside, float? Inside) leading = default)
{
    public enum SlideDirection { LeftToRight, RightToLeft, TopToBottom, BottomToTop }

    /// <summary>Whether the panel stops at its place, swings beyond it, or stretches beyond it with its leading edge alone.</summary>
    public enum SlideType { Simple, Bounce, Stretch }

    private bool ComesFromLowEnd => direction is SlideDirection.LeftToRight or SlideDirection.BottomToTop;

    private int Axis => direction is SlideDirection.LeftToRight or SlideDirection.RightToLeft ? 0 : 1;

    /// <summary>The way that ends where a panel is now, from just outside of its parent.</summary>
    public static AnchorSlide To(RectTransform panel, SlideDirection direction)
    {
        var way = new AnchorSlide(direction);
        (float min, float max) = (panel.AnchorMin[way.Axis], panel.AnchorMax[way.Axis]);
        return way.ComesFromLowEnd ? new AnchorSlide(direction, (min - max, min), (0, max)) : new AnchorSlide(direction, (1 + max - min, max), (1, min));
    }

    /// <summary>Puts a panel where it is after a share of the way, which may lie beyond its end.</summary>
    public void Show(RectTransform panel, SlideType type, float share)
    {
        (float outside, float near, float far) = ComesFromLowEnd ? (-1, 0, 1) : (2, 1, 0);
        float clamped = Maths.Clamp01(share);
        float trail = float.Lerp(trailing.Outside ?? outside, trailing.Inside ?? near, type == SlideType.Bounce ? share : clamped);
        float lead = float.Lerp(leading.Outside ?? near, leading.Inside ?? far, type == SlideType.Simple ? clamped : share);
        (Vector2 min, Vector2 max) = (panel.AnchorMin, panel.AnchorMax);
        (min[Axis], max[Axis]) = ComesFromLowEnd ? (trail, lead) : (lead, trail);
        (panel.AnchorMin, panel.AnchorMax) = (min, max);
    }
}
