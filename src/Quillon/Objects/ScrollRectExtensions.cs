namespace Quillon.Objects;

public static class ScrollRectExtensions
{
    /// <summary>Brings a list back to its start: left and top.</summary>
    public static void ResetScroll(this ScrollRect? scrollView)
    {
        if (scrollView != null)
        {
            scrollView.NormalizedPosition = new Vector2(scrollView.Horizontal ? 0 : scrollView.NormalizedPosition.X, scrollView.Vertical ? 1 : scrollView.NormalizedPosition.Y);
        }
    }
}
