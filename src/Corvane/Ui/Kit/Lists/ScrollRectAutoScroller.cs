namespace Corvane.Ui.Kit;

/// <summary>Lets a long text, such as the credits, run by itself until the player takes hold of it.</summary>
public sealed class ScrollRectAutoScroller : Component, IBeginDragHandler, IEndDragHandler
{
    private readonly ScrollRect m_scrollRect = null!;
    private readonly float m_unitsPerSecond = 90;
    private readonly float m_secondsToAutostart = 1.5f;
    private readonly bool m_loop;
    private float m_wait;
    private bool m_isHeld;

    public void OnBeginDrag(PointerEventData eventData) => m_isHeld = true;

    public void OnEndDrag(PointerEventData eventData) => (m_isHeld, m_wait) = (false, m_secondsToAutostart);

    protected override void OnEnable()
    {
        m_wait = m_secondsToAutostart;
        m_scrollRect.NormalizedPosition = Vector2.One;
    }

    protected override void Update()
    {
        float room = m_scrollRect.Content.Rect.Height - m_scrollRect.Viewport.Rect.Height, position = m_scrollRect.NormalizedPosition.Y;
        m_wait -= Time.UnscaledDelta;
        if (m_isHeld || m_wait > 0 || room <= 0)
        {
            return;
        }
        if (position > 0)
        {
            m_scrollRect.NormalizedPosition = new Vector2(0, Math.Max(0, position - (m_unitsPerSecond * Time.UnscaledDelta / room)));
        }
        else if (m_loop)
        {
            OnEnable();
        }
    }
}
