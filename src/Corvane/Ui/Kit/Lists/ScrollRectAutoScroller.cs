using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Lets a long text, such as the credits, run by itself until the player takes hold of it. It sets off slowly and comes to rest slowly.</summary>
public sealed class ScrollRectAutoScroller : Component, IBeginDragHandler, IEndDragHandler
{
    /// <summary>A list that was let go so near to its top stays: the player reads there.</summary>
    private const float AtTop = 0.9f;

    /// <summary>The seconds that a text as high as its window would take.</summary>
    private const float BaseSeconds = 12;

    private readonly ScrollRect? m_scrollRect;
    private readonly float m_scrollSpeedMultiplier = 1;
    private readonly bool m_shouldAutoStart = true;
    private readonly float m_secondsToAutostart = 1.5f;
    private readonly bool m_loop;
    private readonly float m_loopDelay = 1.5f;
    private Routine? m_scrollAnimator;

    private ScrollRect List => m_scrollRect.OrNull() ?? GetComponent<ScrollRect>()!;

    public void StartToScrollWithDelay() => Begin(m_secondsToAutostart);

    public void Action_StartToScroll() => Begin(0);

    public void Action_StartToScrollFromTop()
    {
        List.NormalizedPosition = Vector2.UnitY;
        Begin(0);
    }

    public void Action_StopScroll() => StopRoutine(m_scrollAnimator);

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

    private void Begin(float seconds)
    {
        Action_StopScroll();
        m_scrollAnimator = StartRoutine(Scroll(seconds));
    }

    /// <summary>In a loop the text begins anew where it has begun.</summary>
    private IEnumerator Scroll(float delay)
    {
        yield return new WaitForRealSeconds(delay);
        float start = List.NormalizedPosition.Y;
        do
        {
            float seconds = BaseSeconds / m_scrollSpeedMultiplier * List.Viewport.Rect.Height / List.Content.Rect.Height * start;
            yield return CurveSteps.Glide(seconds, share => List.NormalizedPosition = new Vector2(0, start * (1 - EaseUtilities.InOutSinusoidal(share))));
            yield return new WaitForRealSeconds(m_loopDelay);
        }
        while (m_loop);
    }
}
