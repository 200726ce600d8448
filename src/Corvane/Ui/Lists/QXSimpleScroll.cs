using Corvane.Input.Navigation;

namespace Corvane.Ui.Lists;

/// <summary>Lets keys and sticks scroll a view in which nothing can be selected, such as a long text.</summary>
public sealed class QXSimpleScroll : Component, IScrollUpHandler, IScrollDownHandler
{
    private readonly ScrollRect? m_scrollRect;
    private readonly int m_scrollPixels = 200;
    private readonly bool m_lerpScroll = true;
    private readonly float m_lerpTime = 0.3f;

    public void OnScrollUp(ScrollEventData eventData) => Scroll(-m_scrollPixels * Math.Abs(eventData.Delta));

    public void OnScrollDown(ScrollEventData eventData) => Scroll(m_scrollPixels * Math.Abs(eventData.Delta));

    private void Scroll(float way)
    {
        ScrollRect view = m_scrollRect.OrNull() ?? GetComponent<ScrollRect>()!;
        Vector2 room = view.Content.Rect.Size - view.Viewport.Rect.Size, position = view.NormalizedPosition;
        Vector2 target = view.Horizontal ? position with { X = position.X + (way / room.X) } : position with { Y = position.Y - (way / room.Y) };
        if ((view.Horizontal ? room.X : room.Y) > 0)
        {
            view.MoveTo(Vector2.Clamp(target, Vector2.Zero, Vector2.One), m_lerpScroll ? m_lerpTime : 0);
        }
    }
}
