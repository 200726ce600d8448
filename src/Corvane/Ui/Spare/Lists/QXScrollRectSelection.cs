using System.Collections;
using Corvane.Input.Navigation;

namespace Corvane.Ui.Lists;

/// <summary>
/// Brings entries of a list into view, knows which one the player has scrolled to, leads on by whole entries or windows, and can let the list
/// come to rest on an entry.
/// </summary>
public class QXScrollRectSelection : Component, IScrollUpHandler, IScrollDownHandler
{
    private readonly RectTransform? m_listContents;
    private readonly ScrollRect? m_scrollRect;

    /// <summary>Leaves so much room before the entry.</summary>
    private readonly float m_scrollOffsetPixels;
    private readonly bool m_scrollFromStartOfList;

    /// <summary>The share of the whole way below which the list goes to its ends at once.</summary>
    private readonly float m_tolleranceForInstantScrolling = 0.05f;
    private readonly float m_scrollDurationInSeconds = 0.25f;

    /// <summary>How many whole ways a second a scroll by speed would do.</summary>
    private readonly float m_scrollSpeedPerSecond = 5;
    private readonly Alignment m_alignment;
    private readonly AnimationCurve? m_scrollCurve;
    private readonly int m_mouseScrollByXElements = 1;
    private readonly bool m_inverseScrollDirection;
    private readonly bool m_deferScrolling;
    private readonly bool m_snapToItems;
    private readonly float m_snapMinSpeedThreshold = 60;
    private readonly float m_snapDurationSeconds = -1;
    private readonly AnimationCurve? m_snappingCurve;
    private readonly EngineEvent m_onSnap = new();

    /// <summary>The place of the entry to which a step leads the list just now.</summary>
    private int? m_stepGoal;

    /// <summary>What the wheel has turned that is no whole notch yet.</summary>
    private float m_wheel;

    /// <summary>Where an entry comes to stand in the window; <see cref="Visible"/> scrolls only as far as is needed to see all of it.</summary>
    public enum Alignment { TopOrLeft, Middle, BottomOrRight, Visible }

    /// <summary>Whether keys and the wheel lead through lists by whole windows and not by entries.</summary>
    public static bool UsePagination { get; set; }

    /// <summary>Comes when the list was let go and moves to an entry.</summary>
    public EngineEvent OnSnap => m_onSnap;

    /// <summary>The entry nearest to where entries come to stand, or null in an empty list.</summary>
    public RectTransform? CurrentSelection => Entries.MinBy(entry => Math.Abs(DistanceTo(entry, m_alignment)));

    /// <summary>Whether targets stay within the ends of the list.</summary>
    protected virtual bool ClampTargetScrollOffset => true;

    private ScrollRect List => m_scrollRect.OrNull() ?? GetComponent<ScrollRect>()!;

    private RectTransform Contents => m_listContents.OrNull() ?? List.Content;

    private IEnumerable<RectTransform> Entries => Contents.Children.OfType<RectTransform>().Where(static entry => entry.SceneObject.ActiveSelf);

    private int Axis => List.Horizontal ? 0 : 1;

    private float Window => List.Viewport.Rect.Size[Axis];

    /// <summary>How far the list can scroll.</summary>
    private float Room => (List.Content.Rect.Size * new Vector2(List.Content.LocalScale.X, List.Content.LocalScale.Y))[Axis] - Window;

    /// <summary>The share of the way from the start of the list.</summary>
    private float Position => List.Horizontal ? List.NormalizedPosition.X : 1 - List.NormalizedPosition.Y;

    /// <summary>Scrolls to an entry, at once or in the usual time; by speed, far ones take longer.</summary>
    public void Select(RectTransform selection, bool instant = false, bool useSpeed = false, Action? whenFinishedCallback = null) =>
        Select(selection, m_alignment, instant, useSpeed, whenFinishedCallback);

    public void Select(RectTransform selection, Alignment alignmentOverride, bool instant = false, bool useSpeed = false, Action? whenFinishedCallback = null)
    {
        if (m_scrollFromStartOfList)
        {
            ScrollToStart(instant: true);
        }
        float way = DistanceTo(selection, alignmentOverride);
        if (way == 0 || Room <= 0)
        {
            List.StopMovement();
            whenFinishedCallback?.Invoke();
            return;
        }
        float target = Position + (way / Room);
        ScrollTo(ClampTargetScrollOffset ? Maths.Clamp01(target) : target, instant, useSpeed, whenFinishedCallback);
    }

    public void Action_Select(RectTransform selection) => Select(selection);

    /// <summary>Scrolls to the first entry for which the answer is yes.</summary>
    public void SelectChildWhere(Predicate<RectTransform> selector)
    {
        if (Entries.FirstOrDefault(entry => selector(entry)) is { } found)
        {
            Select(found);
        }
    }

    public void ScrollToStart(bool instant = false, bool useSpeed = false, Action? whenFinishedCallback = null) => ScrollToEdge(0, instant, useSpeed, whenFinishedCallback);

    public void ScrollToEnd(bool instant = false, bool useSpeed = false, Action? whenFinishedCallback = null) => ScrollToEdge(1, instant, useSpeed, whenFinishedCallback);

    public void Action_ScrollToStart(bool instant) => ScrollToStart(instant);

    public void Action_ScrollToEnd(bool instant) => ScrollToEnd(instant);

    /// <summary>Scrolls on until the last entry that is seen has become the first.</summary>
    public void Action_NextPage() => ScrollByPage(1);

    /// <summary>Scrolls back until the first entry that is seen has become the last.</summary>
    public void Action_PreviousPage() => ScrollByPage(-1);

    public void OnScrollUp(ScrollEventData eventData) => Step(-1);

    public void OnScrollDown(ScrollEventData eventData) => Step(1);

    protected override void OnEnable()
    {
        List.WheelHandler = m_deferScrolling ? null : Turn;
        if (m_snapToItems && List is QXScrollRect list)
        {
            list.OnDragReleased += SnapToItem;
        }
    }

    protected override void OnDisable()
    {
        List.WheelHandler = null;
        if (m_snapToItems && List is QXScrollRect list)
        {
            list.OnDragReleased -= SnapToItem;
        }
    }

    /// <summary>How far the list has to scroll on until an entry stands where it should; 0 when it does.</summary>
    private float DistanceTo(RectTransform entry, Alignment alignment)
    {
        (float start, float end) = PlaceOf(entry);
        return alignment switch
        {
            Alignment.TopOrLeft => start,
            Alignment.Middle => ((start + end) - Window) / 2,
            Alignment.BottomOrRight => end - Window,
            _ => start < 0 ? start : Math.Max(0, end - Window),
        };
    }

    /// <summary>Where an entry is in the window, from the start of the list on.</summary>
    private (float Start, float End) PlaceOf(RectTransform entry)
    {
        Rect window = List.Viewport.Rect;
        Vector3 low = List.Viewport.InverseTransformPoint(entry.TransformPoint(new Vector3(entry.Rect.Min, 0)));
        Vector3 high = List.Viewport.InverseTransformPoint(entry.TransformPoint(new Vector3(entry.Rect.Max, 0)));
        (float start, float end) = !List.Horizontal ? (window.Max.Y - high.Y, window.Max.Y - low.Y)
            : List.Content.IsMirrored ? (window.Max.X - high.X, window.Max.X - low.X)
            : (low.X - window.Min.X, high.X - window.Min.X);
        return (start - m_scrollOffsetPixels, end - m_scrollOffsetPixels);
    }

    private bool IsSeen(RectTransform entry)
    {
        (float start, float end) = PlaceOf(entry);
        return end > 0 && start < Window;
    }

    private void ScrollByPage(int way)
    {
        if ((way > 0 ? Entries.LastOrDefault(IsSeen) : Entries.FirstOrDefault(IsSeen)) is { } edge)
        {
            Select(edge, way > 0 ? Alignment.TopOrLeft : Alignment.BottomOrRight);
        }
    }

    private void Turn(float notches)
    {
        m_wheel += notches;
        int whole = (int)m_wheel;
        m_wheel -= whole;
        Step(whole);
    }

    private void Step(int steps)
    {
        if (steps == 0 || m_deferScrolling || CurrentSelection is not { } current)
        {
            return;
        }
        int way = m_inverseScrollDirection ? -steps : steps;
        if (UsePagination)
        {
            ScrollByPage(way);
            return;
        }
        List<RectTransform> entries = [.. Entries];
        int from = List.IsMoving && m_stepGoal is { } goal ? goal : entries.IndexOf(current), next = Math.Clamp(from + (way * m_mouseScrollByXElements), 0, entries.Count - 1);
        Select(entries[next]);

        // steps that lead beyond the end do not have to be taken back
        m_stepGoal = !ClampTargetScrollOffset ? next : Math.Min(next, entries.FindIndex(entry => DistanceTo(entry, m_alignment) >= (1 - Position) * Room) is >= 0 and var last ? last : next);
    }

    private void ScrollToEdge(float edge, bool instant, bool useSpeed, Action? whenFinished) =>
        ScrollTo(edge, instant || Math.Abs(Position - edge) < m_tolleranceForInstantScrolling, useSpeed, whenFinished);

    private void ScrollTo(float position, bool instant, bool useSpeed, Action? whenFinished)
    {
        float seconds = instant ? 0 : useSpeed ? Math.Abs(position - Position) / m_scrollSpeedPerSecond : m_scrollDurationInSeconds;
        Move(position, seconds, useSpeed ? static share => share : EaseOf(m_scrollCurve), whenFinished);
    }

    private void Move(float position, float seconds, Func<float, float>? ease, Action? whenFinished)
    {
        m_stepGoal = null;
        List.MoveTo(List.Horizontal ? new Vector2(position, 0) : new Vector2(0, 1 - position), seconds, ease, whenFinished);
    }

    private static Func<float, float>? EaseOf(AnimationCurve? curve) => curve is { LastTime: > 0 } ? curve.Evaluate : null;

    private void SnapToItem() => StartRoutine(SnapWhenReady());

    private IEnumerator SnapWhenReady()
    {
        while (List.Velocity.Length() > m_snapMinSpeedThreshold)
        {
            yield return null;
        }
        if (!List.IsDragging && CurrentSelection is { } nearest && Room > 0)
        {
            float target = Position + (DistanceTo(nearest, m_alignment) / Room);
            Move(ClampTargetScrollOffset ? Maths.Clamp01(target) : target, m_snapDurationSeconds >= 0 ? m_snapDurationSeconds : m_scrollDurationInSeconds, EaseOf(m_snappingCurve ?? m_scrollCurve), null);
            m_onSnap.Invoke();
        }
    }
}
