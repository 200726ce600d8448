using System.Collections;
using Quillon.Objects;

namespace Corvane.Ui.Lists;

/// <summary>
/// The scroll view of the game's lists. It follows one finger at a time, can leave to what is around it the ways that it does not scroll,
/// and tells how far it is pulled beyond its top.
/// </summary>
public class QXScrollRect : ScrollRect
{
    private readonly bool m_shouldRouteDragToParents;
    private readonly bool m_resetVerticalPositionOnEnable = true;
    private readonly bool m_doNotScrollIfContentIsTooSmall;
    private readonly bool m_changeCursorIfContentIsTooSmall;
    private QXScrollableVisualInterface? m_scrollingIndicator;
    private int? m_trackedPointerId;
    private bool m_isRouted;

    /// <summary>Comes at the end of every drag.</summary>
    public FastAction? OnDragReleased { get; set; }

    /// <summary>Comes while the list is pulled down beyond its top, with how far, as a share of the window's height.</summary>
    public FastAction<float>? OnRubberDrag { get; set; }

    /// <summary>How far the list is pulled beyond an edge, to the left and down.</summary>
    public Vector2 RubberDelta => -Overpull;

    public bool ContentWidthIsTooSmall => Content.Rect.Width <= ((RectTransform)Transform).Rect.Width;

    public bool ContentHeightIsTooSmall => Content.Rect.Height <= ((RectTransform)Transform).Rect.Height;

    /// <summary>False when all entries are seen and the list is to keep still then.</summary>
    public bool ContentNeedsScrolling =>
        !m_doNotScrollIfContentIsTooSmall || ((!Horizontal || !ContentWidthIsTooSmall) && (!Vertical || !ContentHeightIsTooSmall));

    public override void OnInitializePotentialDrag(PointerEventData eventData)
    {
        SendToParents(eventData, ExecuteEvents.InitializePotentialDrag);
        base.OnInitializePotentialDrag(eventData);
    }

    public override void OnBeginDrag(PointerEventData eventData)
    {
        if (m_trackedPointerId is not null && !IsTracked(eventData))
        {
            return;
        }
        m_trackedPointerId = eventData.PointerId;
        m_isRouted = m_shouldRouteDragToParents && (!ContentNeedsScrolling || IsAcross(eventData.Delta));
        if (m_isRouted)
        {
            SendToParents(eventData, ExecuteEvents.BeginDrag);
        }
        else if (ContentNeedsScrolling)
        {
            base.OnBeginDrag(eventData);
        }
    }

    public override void OnDrag(PointerEventData eventData)
    {
        if (!IsTracked(eventData))
        {
            return;
        }
        if (m_isRouted)
        {
            SendToParents(eventData, ExecuteEvents.Drag);
            return;
        }
        base.OnDrag(eventData);
        if (RubberDelta.Y > 0)
        {
            OnRubberDrag.Invoke(RubberDelta.Y / Viewport.Rect.Height);
        }
    }

    public override void OnEndDrag(PointerEventData eventData)
    {
        if (!IsTracked(eventData))
        {
            return;
        }
        if (m_isRouted)
        {
            SendToParents(eventData, ExecuteEvents.EndDrag);
        }
        else
        {
            base.OnEndDrag(eventData);
        }
        (m_isRouted, m_trackedPointerId) = (false, null);
        OnDragReleased.Invoke();
    }

    public override void OnScroll(PointerEventData eventData)
    {
        if (ContentNeedsScrolling)
        {
            base.OnScroll(eventData);
        }
    }

    protected override void Awake()
    {
        if (m_changeCursorIfContentIsTooSmall)
        {
            m_scrollingIndicator = m_scrollingIndicator.OrNull() ?? SceneObject.GetOrAddComponent<QXScrollableVisualInterface>();
        }
    }

    protected override void OnEnable()
    {
        if (m_resetVerticalPositionOnEnable)
        {
            StartRoutine(ResetToTop());
        }
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        (m_isRouted, m_trackedPointerId) = (false, null);
    }

    protected override void LateUpdate()
    {
        base.LateUpdate();
        if (m_scrollingIndicator.OrNull() is { } indicator)
        {
            indicator.Enabled = ContentNeedsScrolling;
        }
    }

    private bool IsTracked(PointerEventData eventData) => m_trackedPointerId == eventData.PointerId;

    private bool IsAcross(Vector2 way) => Math.Abs(way.X) >= Math.Abs(way.Y) ? !Horizontal : !Vertical;

    private void SendToParents<T>(PointerEventData eventData, Action<T, BaseEventData> call) where T : class =>
        ExecuteEvents.SendUp(Transform.Parent.OrNull()?.SceneObject, eventData, call);

    /// <summary>The entries of a list that has just woken up have no places yet.</summary>
    private IEnumerator ResetToTop()
    {
        yield return null;
        NormalizedPosition = NormalizedPosition with { Y = 1 };
    }
}
