/*
 * Scrolls a view by keys or sticks, through listeners that stay registered on the input bridge
 * while the component is enabled. Scroll events sent to this object only set a flag; the movement
 * comes from the listeners, which both end in Scroll. That moves the view if the flag is set or
 * the other checks in IsMeant pass, and clears the flag each time.
 */
using Corvane.Input.Navigation;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Lists;

/// <summary>Lets keys and sticks scroll the view that holds the selection, or else one in which nothing can be selected, such as a long text.</summary>
public sealed class QXSimpleScroll : Component, IScrollUpHandler, IScrollDownHandler
{
    private readonly ScrollRect? m_scrollRect;
    private readonly int m_scrollPixels = 200;
    private readonly bool m_lerpScroll = true;
    private readonly float m_lerpTime = 0.3f;
    private bool m_isActiveScroll;

    private ScrollRect View => m_scrollRect.OrNull() ?? GetComponent<ScrollRect>()!;

    /// <summary>
    /// Without the flag, the selection must be missing or outside any ScrollRect, the canvas groups
    /// must allow interaction, and no control may lie under this transform.
    /// </summary>
    private bool IsMeant => m_isActiveScroll
        || (QXSelectableController.Instance.OrNull()?.CurrentlySelected.OrNull()?.GetComponentInParent<ScrollRect>() == null
            && CanvasGroup.Allows(SceneObject, static group => group.Interactable)
            && !Selectable.All.Any(control => control.Transform.IsChildOf(Transform)));

    public void OnScrollUp(ScrollEventData eventData) => m_isActiveScroll = true;

    public void OnScrollDown(ScrollEventData eventData) => m_isActiveScroll = true;

    protected override void OnEnable()
    {
        if (UIRuntimeConfiguration.Instance.OrNull() is { } configuration)
        {
            configuration.InputBridge.RegisterInputListenerOnDown(configuration.ScrollUpInput, ScrollUp);
            configuration.InputBridge.RegisterInputListenerOnDown(configuration.ScrollDownInput, ScrollDown);
            configuration.InputBridge.RegisterInputListenerOnHeld(configuration.ScrollUpInput, ScrollUp);
            configuration.InputBridge.RegisterInputListenerOnHeld(configuration.ScrollDownInput, ScrollDown);
        }
    }

    protected override void OnDisable()
    {
        m_isActiveScroll = false;
        if (UIRuntimeConfiguration.Instance.OrNull() is { } configuration)
        {
            configuration.InputBridge.UnregisterInputListener(configuration.ScrollUpInput, ScrollUp);
            configuration.InputBridge.UnregisterInputListener(configuration.ScrollDownInput, ScrollDown);
        }
    }

    private void ScrollUp(float value) => Scroll(-Math.Abs(value));

    private void ScrollDown(float value) => Scroll(Math.Abs(value));

    private void Scroll(float steps)
    {
        // Read before the flag is cleared, because IsMeant depends on it.
        bool isMeant = IsMeant;
        m_isActiveScroll = false;
        ScrollRect view = View;
        Vector2 room = view.Content.Rect.Size - view.Viewport.Rect.Size, position = view.NormalizedPosition;
        // A room of zero or less leaves nothing to scroll, and would spoil the divisions below.
        if (isMeant && (view.Horizontal ? room.X : room.Y) > 0)
        {
            float way = steps * m_scrollPixels;
            // Y is 1 at the top, so scrolling down subtracts: with 200 pixels, one step and a room
            // of 400, it goes from 1 to 0.5.
            Vector2 target = view.Horizontal ? position with { X = position.X + (way / room.X) } : position with { Y = position.Y - (way / room.Y) };
            view.MoveTo(Vector2.Clamp(target, Vector2.Zero, Vector2.One), m_lerpScroll ? m_lerpTime : 0, onDone: () => QXSelectableController.Instance.OrNull()?.RemoveHighlighterFromScene());
        }
    }
}
