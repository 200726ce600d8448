namespace Corvane.Ui.Kit;

/// <summary>Lets a long text, such as the credits, run by itself until the player takes hold of it.</summary>
public sealed class ScrollRectAutoScroller : Component, IBeginDragHandler, IEndDragHandler
{
    /// <summary>A list that was let go so near to its top stays: the player reads there.</summary>
    private const float AtTop = 0.9f;

    private readonly ScrollRect? m_scrollRect;
    private readonly float m_unitsPerSecond = 90;
    private readonly bool m_shouldAutoStart = true;
    private readonly float m_secondsToAutostart = 1.5f;
    private readonly bool m_loop;
    private readonly float m_loopDelay = 1.5f;
    private float m_wait;
    private bool m_isRunning;

    private ScrollRect List => m_scrollRect.OrNull() ?? GetComponent<ScrollRect>()!;

    public void StartToScrollWithDelay() => Begin(m_secondsToAutostart);

    public void Action_StartToScroll() => Begin(0);

    public void Action_StartToScrollFromTop()
    {
        List.NormalizedPosition = Vector2.UnitY;
        Begin(0);
    }

    public void Action_StopScroll() => m_isRunning = false;

    public void OnBeginDrag(PointerEventData eventData) => Action_StopScroll();

    public void OnEndDrag(PointerEventData eventData)
    {
        if (List.NormalizedPosition.Y < AtTop)
        {
            StartToScrollWithDelay();
        }
    }

    protected override void OnEnable()
    {
        List.NormalizedPosition = Vector2.UnitY;
        if (m_shouldAutoStart)
        {
            StartToScrollWithDelay();
        }
    }

    protected override void OnDisable() => Action_StopScroll();

    protected override void Update()
    {
        m_wait -= Time.UnscaledDelta;
        if (!m_isRunning || m_wait > 0)
        {
            return;
        }
        float room = List.Content.Rect.Height - List.Viewport.Rect.Height, position = List.NormalizedPosition.Y;
        if (room > 0 && position > 0)
        {
            List.NormalizedPosition = new Vector2(0, Math.Max(0, position - (m_unitsPerSecond * Time.UnscaledDelta / room)));
            m_wait = position > 0 && List.NormalizedPosition.Y <= 0 ? m_loopDelay : 0;
        }
        else if (m_loop)
        {
            Action_StartToScrollFromTop();
        }
    }

    private void Begin(float seconds) => (m_isRunning, m_wait) = (true, seconds);
}
