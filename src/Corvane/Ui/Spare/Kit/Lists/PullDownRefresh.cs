namespace Corvane.Ui.Kit;

/// <summary>Asks for new entries when the player pulls a list down beyond its upper end, holds it there for a moment and lets go.</summary>
public sealed class PullDownRefresh : Component, IDragHandler, IEndDragHandler
{
    private readonly float m_refreshTime = 0.2f;
    private readonly float m_dragDistance = 100;
    private readonly float m_dragMargin = 0.2f;
    private readonly EngineEvent m_onRefresh = new();
    private float m_timer;
    private bool m_dragging;

    /// <summary>The share of the pull that is needed; beyond 1 it is enough.</summary>
    public Bindable<float> ProgressScrolledForRefresh { get; } = new();

    public Bindable<bool> StartedScrolledForRefresh { get; } = new();

    /// <summary>Whether letting go now asks for new entries.</summary>
    public Bindable<bool> EnoughScrolledForRefresh { get; } = new();

    /// <summary>The moment begins anew with each movement, until it has been long enough.</summary>
    public void OnDrag(PointerEventData eventData) => (m_dragging, m_timer) = (true, 0);

    public void OnEndDrag(PointerEventData eventData)
    {
        m_dragging = false;
        if (EnoughScrolledForRefresh.Value)
        {
            EnoughScrolledForRefresh.Value = false;
            m_onRefresh.Invoke();
        }
    }

    protected override void Update()
    {
        ScrollRect list = GetComponent<ScrollRect>()!;
        Vector3 contentTop = list.Viewport.InverseTransformPoint(list.Content.TransformPoint(new Vector3(0, list.Content.Rect.Max.Y, 0)));
        float pulled = Math.Max(0, list.Viewport.Rect.Max.Y - contentTop.Y) / m_dragDistance;
        m_timer = m_dragging && pulled >= 1 ? m_timer + Time.UnscaledDelta : 0;
        ProgressScrolledForRefresh.Value = pulled;
        EnoughScrolledForRefresh.Value = m_dragging && pulled >= 1 && (EnoughScrolledForRefresh.Value || m_timer > m_refreshTime);
        StartedScrolledForRefresh.Value = pulled > m_dragMargin && !EnoughScrolledForRefresh.Value;
    }
}
