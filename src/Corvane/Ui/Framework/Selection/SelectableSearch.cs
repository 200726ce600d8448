namespace Corvane.Ui.Framework;

/// <summary>Finds the control to which keys lead on.</summary>
/// <param name="sameSceneWeighting">How much nearer a control of the same scene seems.</param>
internal sealed class SelectableSearch(float sameSceneWeighting)
{
    /// <summary>How much higher or lower than a control something may lie and still be beside it: about a card, as a share of the screen. Keys come to the corners of a page from below and above.</summary>
    private const float MostAside = 0.185f;

    /// <summary>How much nearer a control of the same row seems when keys go to the left or right.</summary>
    private const float SameRowWeighting = 2;

    /// <summary>When it is set, only these controls are found.</summary>
    public IReadOnlyList<Selectable>? Candidates { get; set; }

    /// <summary>Scenes out of which no way leads.</summary>
    public HashSet<string> ExclusiveScenes { get; } = [];

    /// <summary>Whether the player sees the control: entries of lists may be scrolled out of sight, and parts of a page still be to come beside the screen.</summary>
    public static bool IsInWindow(Selectable control) =>
        (control.GetComponentInParent<ScrollRect>()?.Viewport.ScreenRect ?? new Rect(0, 0, Screen.Width, Screen.Height)).Overlaps(PlaceOf(control));

    public static Rect PlaceOf(Selectable control) => ((RectTransform)control.Transform).ScreenRect;

    /// <summary>The control of a page that is nearest to a place.</summary>
    /// <param name="place">Where on the screen.</param>
    /// <param name="part">Other parts of the page do not count.</param>
    public Selectable? FindNearest(Vector2 place, Transform? part = null) => Find(null, place, default, within: null, part);

    /// <summary>
    /// The control that lies best in a direction: near ones win, and those straight ahead over those to the side. Along the way that a list scrolls
    /// its own entries come first, whatever lies beside the window.
    /// </summary>
    public Selectable? FindNext(Selectable from, Vector2 way)
    {
        Rect own = PlaceOf(from);
        Vector2 edge = own.Centre + (way * own.Size / 2);
        ScrollRect? list = from.GetComponentInParent<ScrollRect>();
        bool isAlong = list != null && (way.X != 0 ? list.Horizontal : list.Vertical);
        return isAlong && Find(from, edge, way, list) is { } next ? next : Find(from, edge, way, within: null);
    }

    private Selectable? Find(Selectable? from, Vector2 place, Vector2 way, ScrollRect? within, Transform? part = null)
    {
        (Selectable? best, float bestScore) = (null, float.NegativeInfinity);
        string? onlyScene = from.OrNull()?.SceneObject.Scene.Name is { } own && ExclusiveScenes.Contains(own) ? own : null;
        for (int i = 0; i < (Candidates?.Count ?? Selectable.All.Count); i++)
        {
            Selectable control = Candidates is { } given ? given[i] : Selectable.All[i];
            if (!ReferenceEquals(control, from) && QXSelectableController.IsValidSelectableForNavigation(control)
                && (part == null || control.Transform.IsChildOf(part))
                && (onlyScene is null || control.SceneObject.Scene.Name == onlyScene)
                && (within == null ? IsInWindow(control) && !IsAstray(control, from, way) : control.Transform.IsChildOf(within.Transform))
                && Score(control, from, place, way) is var score && score > bestScore)
            {
                (best, bestScore) = (control, score);
            }
        }
        return best;
    }

    /// <summary>Whether the control lies too far from the row to which keys hold when they go to the left or right. What stands beside the pages is only come to on purpose.</summary>
    private static bool IsAstray(Selectable control, Selectable? from, Vector2 way)
    {
        bool isBeside = control is QXSelectable { IsBesidePages: true };
        if (from == null || way.X == 0)
        {
            return from == null && isBeside;
        }
        (Rect one, Rect other) = (PlaceOf(control), PlaceOf(from));
        return Math.Max(one.Min.Y - other.Max.Y, other.Min.Y - one.Max.Y) > (isBeside ? MostAside / 3 : MostAside) * Screen.Height;
    }

    /// <summary>Without a direction the nearest control is the best one.</summary>
    private float Score(Selectable control, Selectable? from, Vector2 place, Vector2 way)
    {
        Rect own = PlaceOf(control);
        Vector2 to = Vector2.Clamp(place, own.Min, own.Max) - place;
        if (way == default)
        {
            return -to.LengthSquared();
        }
        if (Vector2.Dot(own.Centre - place, way) <= 0)
        {
            return float.NegativeInfinity;
        }
        float score = Math.Max(Vector2.Dot(to, way), 1) / Math.Max(to.LengthSquared(), 1);
        score *= way.X != 0 && own.Min.Y <= place.Y && own.Max.Y >= place.Y ? SameRowWeighting : 1;
        return ReferenceEquals(control.SceneObject.Scene, from.OrNull()?.SceneObject.Scene) ? score * sameSceneWeighting : score;
    }
}
