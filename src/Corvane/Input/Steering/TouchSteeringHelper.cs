using Corvane.Input.Mapping;

namespace Corvane.Input.Steering;

/// <summary>
/// Hands the fingers on the steering area to the steering. The one that came last steers, unless another one pulls a small wheel or stick. When it
/// lifts, an older one takes over, until the next one comes down.
/// </summary>
// fingers are handed over before the controls are read in the same frame
[ExecutionOrder(-900)]
public sealed class TouchSteeringHelper : Component, IPointerEnterHandler, IPointerDownHandler, IPointerUpHandler, IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    private readonly List<PointerEventData> m_pointerEventData = new(10);
    private ControlSystemManager? m_controlSystemManager;
    private PointerEventData? m_lastPointerEventDataDown;
    private bool m_handlerEventReceived;

    /// <summary>Who steers was on the screen before the last one lifted, and may only rest there.</summary>
    private bool m_standsIn;

    private PointerEventData? Steering => m_pointerEventData.LastOrDefault();

    private static bool IsPointing => ControlMapping.LastInputType is InputType.Touch or InputType.Mouse;

    /// <summary>A thumb that has stayed on the wheel since the race before, which the other hand began anew, steers in this one, too.</summary>
    public void OnPointerEnter(PointerEventData eventData)
    {
        if (eventData.PointerDrag is { } before && before.OrNull() is null)
        {
            eventData.PointerDrag = SceneObject;
        }
    }

    public void OnPointerDown(PointerEventData eventData) => SetPointerDown(eventData, eventData.Position);

    /// <summary>Every movement steers, however small.</summary>
    public void OnInitializePotentialDrag(PointerEventData eventData) => eventData.UseDragThreshold = false;

    /// <summary>Of a pull that began on a button nothing was heard before.</summary>
    public void OnBeginDrag(PointerEventData eventData)
    {
        SetPointerDown(eventData, eventData.PressPosition);
        SetPointerDown(eventData, eventData.Position);
    }

    public void OnDrag(PointerEventData eventData) => SetPointerDown(eventData, eventData.Position);

    public void OnEndDrag(PointerEventData eventData) => SetPointerUp(eventData);

    public void OnPointerUp(PointerEventData eventData) => SetPointerUp(eventData);

    protected override void OnEnable() => m_controlSystemManager = ProcessManager.GetSystemSafe<ControlSystemManager>();

    /// <remarks>A press also waits here for the hub to notice, later in the same frame, that the player has left the keys for the mouse.</remarks>
    protected override void Update()
    {
        if (!m_handlerEventReceived && IsPointing && Steering is { } next && next != m_lastPointerEventDataDown)
        {
            Steer(next, next.PressPosition);                                // who steers again still pulls from where he took hold
            Steer(next, next.Position);
        }
        m_handlerEventReceived = false;
    }

    private void SetPointerDown(PointerEventData eventData, Vector2 place)
    {
        if (!m_pointerEventData.Contains(eventData))
        {
            bool isTaken = m_controlSystemManager.OrNull() is { IsPulledByThumb: true };
            m_pointerEventData.Insert(isTaken ? 0 : m_pointerEventData.Count, eventData);
            if (m_standsIn && !isTaken)
            {
                LetGo(othersRemain: false);                                 // the new one takes the wheel as if he were alone
            }
        }
        if (IsPointing && Steering == eventData)
        {
            m_handlerEventReceived = true;
            if (m_standsIn && m_lastPointerEventDataDown is null)
            {
                Steer(eventData, eventData.PressPosition);                  // who steers again still pulls from where he took hold
            }
            Steer(eventData, place);
        }
    }

    private void SetPointerUp(PointerEventData eventData)
    {
        m_handlerEventReceived = true;
        if (m_pointerEventData.Remove(eventData) && eventData == (m_lastPointerEventDataDown ?? eventData))
        {
            LetGo(othersRemain: m_pointerEventData.Count > 0);
        }
    }

    private void LetGo(bool othersRemain)
    {
        (m_lastPointerEventDataDown, m_standsIn) = (null, othersRemain);
        m_controlSystemManager.OrNull()?.OnPointerUp(othersRemain);
    }

    private void Steer(PointerEventData eventData, Vector2 place)
    {
        m_lastPointerEventDataDown = eventData;
        m_controlSystemManager.OrNull()?.OnPointerDown(eventData.PointerId, place);
    }
}
