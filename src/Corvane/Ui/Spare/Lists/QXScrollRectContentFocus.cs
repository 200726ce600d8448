using Quillon;

namespace Corvane.Ui.Lists;

/// <summary>
/// Keeps what the player looks at in its place while entries come and go at the ends of a list. A finger or a glide that moves the list goes on
/// as if nothing had happened.
/// </summary>
public sealed class QXScrollRectContentFocus : Component
{
    private readonly ScrollRect? m_scrollRect;

    /// <summary>Where entries go that have left the list; they can be used again.</summary>
    private readonly Transform m_removalArea = null!;

    /// <summary>With more entries than this the one at the other end leaves; 0 lets all stay.</summary>
    private readonly int m_childLimit;
    private bool m_focusEnabled;
    private int m_addedToStart;
    private int m_addedToEnd;
    private int m_removedFromStart;
    private int m_removedFromEnd;

    /// <summary>Which end of the list.</summary>
    public enum Extent { Start, End }

    /// <summary>Come once for everything that happened in a frame, with how many entries it was.</summary>
    public FastAction<int>? OnChildrenAddedToStart { get; set; }

    public FastAction<int>? OnChildrenAddedToEnd { get; set; }

    public FastAction<int>? OnChildrenRemovedFromStart { get; set; }

    public FastAction<int>? OnChildrenRemovedFromEnd { get; set; }

    private ScrollRect List => m_scrollRect.OrNull() ?? GetComponent<ScrollRect>()!;

    private ListView<Transform> Children => List.Content.Children;

    /// <summary>Begins to keep the place and to tell of changes, or ends it; while a list is filled for the first time there is nothing to keep.</summary>
    public void EnableFocus(bool enabled) => m_focusEnabled = enabled;

    /// <summary>Adds an entry before all others, and returns the one that had to leave for it, or null.</summary>
    public RectTransform? AddContentChildToStart(RectTransform newChild)
    {
        RectTransform? removed = IsFull() ? RemoveContentChildFromEnd() : null;
        Add(newChild, 0, ref m_addedToStart);
        return removed;
    }

    public RectTransform? AddContentChildToEnd(RectTransform newChild)
    {
        RectTransform? removed = IsFull() ? RemoveContentChildFromStart() : null;
        Add(newChild, int.MaxValue, ref m_addedToEnd);
        return removed;
    }

    public RectTransform? RemoveContentChildFromStart() => Children.Count > 0 ? Remove((RectTransform)Children[0], ref m_removedFromStart) : null;

    public RectTransform? RemoveContentChildFromEnd() => Children.Count > 0 ? Remove((RectTransform)Children[^1], ref m_removedFromEnd) : null;

    /// <summary>Takes an entry out of the list; false when it is not in it.</summary>
    public bool RemoveContentChild(RectTransform childToRemove)
    {
        int nobodyIsTold = 0;
        return ReferenceEquals(childToRemove.Parent, List.Content) && Remove(childToRemove, ref nobodyIsTold) != null;
    }

    /// <summary>Gives the entries their places now, after they have changed.</summary>
    public void RebuildContentLayout() => LayoutPass.RebuildNow(List.Content);

    /// <summary>Whether the player sees an entry, counted from an end of the list on; the other end is the last one that counts.</summary>
    public bool IsChildVisibleToViewport(Extent extent, int numberOfStepsInward)
    {
        int place = Math.Min(numberOfStepsInward, Children.Count - 1);
        return place >= 0 && ((RectTransform)Children[extent == Extent.Start ? place : Children.Count - 1 - place]).ScreenRect.Overlaps(List.Viewport.ScreenRect);
    }

    protected override void LateUpdate()
    {
        Tell(OnChildrenAddedToStart, ref m_addedToStart);
        Tell(OnChildrenAddedToEnd, ref m_addedToEnd);
        Tell(OnChildrenRemovedFromStart, ref m_removedFromStart);
        Tell(OnChildrenRemovedFromEnd, ref m_removedFromEnd);
    }

    private static void Tell(FastAction<int>? listeners, ref int count)
    {
        if (count > 0)
        {
            int changes = count;
            count = 0;
            listeners.Invoke(changes);
        }
    }

    private bool IsFull() => m_childLimit > 0 && Children.Count >= m_childLimit;

    private void Add(RectTransform child, int place, ref int count)
    {
        Change(leaving: null, ref count, () =>
        {
            child.SetParent(List.Content, keepWorld: false);
            child.SiblingIndex = place;
            child.SceneObject.SetActive(true);
        });
    }

    private RectTransform Remove(RectTransform child, ref int count)
    {
        Change(child, ref count, () =>
        {
            child.SceneObject.SetActive(false);
            child.SetParent(m_removalArea, keepWorld: false);
        });
        return child;
    }

    /// <summary>Moves the content back by as much as the change has moved the entry in the middle of the window.</summary>
    private void Change(RectTransform? leaving, ref int count, Action change)
    {
        if (!m_focusEnabled)
        {
            change();
            return;
        }
        count++;
        RectTransform? kept = Children.ToArray().OfType<RectTransform>().Where(child => child != leaving && child.SceneObject.ActiveSelf)
            .MinBy(child => Vector2.DistanceSquared(PlaceOf(child), List.Viewport.Rect.Centre));
        Vector2 before = kept == null ? default : PlaceOf(kept);
        change();
        RebuildContentLayout();
        if (kept != null)
        {
            List.ShiftContent(before - PlaceOf(kept));
        }
    }

    private Vector2 PlaceOf(RectTransform child)
    {
        Vector3 place = List.Viewport.InverseTransformPoint(child.TransformPoint(new Vector3(child.Rect.Centre, 0)));
        return new Vector2(place.X, place.Y);
    }
}
