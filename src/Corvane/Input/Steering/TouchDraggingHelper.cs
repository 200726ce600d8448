namespace Corvane.Input.Steering;

/// <summary>Measures how far a finger drags in a frame, in inches, so that it means the same on every screen.</summary>
public sealed class TouchDraggingHelper : Component, IDragHandler, IEndDragHandler
{
    private bool m_handlerEventReceived;

    public Vector2 DragAmount { get; private set; }

    public void OnDrag(PointerEventData eventData) => (DragAmount, m_handlerEventReceived) = (eventData.Delta / Screen.Dpi, true);

    public void OnEndDrag(PointerEventData eventData) => (DragAmount, m_handlerEventReceived) = (default, true);

    protected override void LateUpdate()
    {
        if (!m_handlerEventReceived)
        {
            DragAmount = default;
        }
        m_handlerEventReceived = false;
    }
}
