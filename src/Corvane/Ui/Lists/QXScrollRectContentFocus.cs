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

    private ScrollRect List => m_scrollRect.OrNull() ?? GetComponent<ScrollRect>()!;

    private ListView<Transform> Children => List.Content.Children;

    /// <summary>Adds an entry before all others, and returns the one that had to leave for it, or null.</summary>
    public RectTransform? AddContentChildToStart(RectTransform newChild) => Add(newChild, toStart: true);

    public RectTransform? AddContentChildToEnd(RectTransform newChild) => Add(newChild, toStart: false);

    public RectTransform? RemoveContentChildFromStart() => Children.Count > 0 ? Remove((RectTransform)Children[0]) : null;

    public RectTransform? RemoveContentChildFromEnd() => Children.Count > 0 ? Remove((RectTransform)Children[^1]) : null;

    /// <summary>Takes an entry out of the list; false when it is in none.</summary>
    public bool RemoveContentChild(RectTransform childToRemove) => ReferenceEquals(childToRemove.Parent, List.Content) && Remove(childToRemove) != null;

    private RectTransform? Add(RectTransform child, bool toStart)
    {
        RectTransform? removed = m_childLimit <= 0 || Children.Count < m_childLimit ? null : toStart ? RemoveContentChildFromEnd() : RemoveContentChildFromStart();
        Change(leaving: null, () =>
        {
            child.SetParent(List.Content, keepWorld: false);
            child.SiblingIndex = toStart ? 0 : int.MaxValue;
            child.SceneObject.SetActive(true);
        });
        return removed;
    }

    private RectTransform Remove(RectTransform child)
    {
        Change(child, () =>
        {
            child.SceneObject.SetActive(false);
            child.SetParent(m_removalArea, keepWorld: false);
        });
        return child;
    }

    /// <summary>Moves the content back by as much as the change has moved the entry in the middle of the window.</summary>
    private void Change(RectTransform? leaving, Action change)
    {
        RectTransform? kept = Children.ToArray().OfType<RectTransform>().Where(child => child != leaving && child.SceneObject.ActiveSelf)
            .MinBy(child => Vector2.DistanceSquared(PlaceOf(child), List.Viewport.Rect.Centre));
        Vector2 before = kept == null ? default : PlaceOf(kept);
        change();
        LayoutPass.RebuildNow(List.Content);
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
