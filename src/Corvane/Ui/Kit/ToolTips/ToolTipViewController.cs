/*
 * Shows a tool tip beside its target and keeps it there until it is dismissed. Show must run
 * before the first Update, since the frame methods read the parameters it stores; it fills the
 * bindables, sizes the bubble, places it and pops it up. From then on Update decides whether it
 * should go, and LateUpdate calls Follow, which hides it or places it anew when its target moves.
 * Each way out ends in Dismiss.
 */
using Corvane.Localisation;
using static Corvane.Ui.Kit.ToolTipParameters;

namespace Corvane.Ui.Kit;

/// <summary>A bubble beside the element that it explains, with its tail towards it. It stays in the window, and goes with its element.</summary>
public sealed class ToolTipViewController : Component, IPointerClickHandler
{
    /// <summary>Between target, tail and bubble, in canvas units.</summary>
    private const float Gap = 28;

    /// <summary>Between bubble and window.</summary>
    private const float SafeAreaPadding = 24;

    /// <summary>How near to a corner the tail may come.</summary>
    private const float Corner = 44;

    /// <summary>
    /// Indexed by the number of a Placements value, so the order must stay Above, Below, Left,
    /// Right; up is positive.
    /// </summary>
    private static readonly Vector2[] s_ways = [Vector2.UnitY, -Vector2.UnitY, -Vector2.UnitX, Vector2.UnitX];

    private readonly RectTransform m_arrow = null!;
    private readonly LayoutElement m_messageWidth = null!;
    private readonly Text m_messageText = null!;
    private readonly CanvasGroup m_group = null!;
    private readonly QXPop m_pop = null!;
    private readonly ToolTipThemeable m_themer = null!;
    private readonly RectTransform m_avatar = null!;
    private ToolTipParameters m_parameters = null!;
    private Action? m_onDismissed;
    /// <summary>
    /// The target's screen rectangle at the last placing; Follow places the bubble again only when
    /// this differs.
    /// </summary>
    private Rect m_placedFor;
    private float m_hideTimer;
    /// <summary>
    /// The frame of Show; a press in that same frame does not dismiss the tool tip.
    /// </summary>
    private long m_shownIn;
    private bool m_isGoing;

    public Bindable<string> HeaderString { get; } = new("");

    public Bindable<string> MessageString { get; } = new("");

    public Bindable<Sprite?> VisualSprite { get; } = new();

    public Bindable<bool> HasHeader { get; } = new();

    public Bindable<bool> HasVisual { get; } = new();

    public Bindable<bool> ShowDivider { get; } = new();

    public Bindable<bool> ShowArrow { get; } = new();

    /// <summary>Whether any press takes the tool tip away.</summary>
    public bool IsPassing => m_parameters.DismissalType is DismissalTypes.TapAnywhereToDismiss;

    /// <summary>Whether only code takes it away.</summary>
    public bool IsLasting => m_parameters.DismissalType is DismissalTypes.Static or DismissalTypes.StaticBounce;

    private RectTransform Body => (RectTransform)Transform;

    public void Show(ToolTipParameters parameters, Action? onDismissed)
    {
        (m_parameters, m_onDismissed, m_shownIn) = (parameters, onDismissed, Time.FrameNumber);
        (HeaderString.Value, HasHeader.Value) = (parameters.Header, parameters.Header.Length > 0);
        (VisualSprite.Value, HasVisual.Value) = (parameters.VisualSprite, parameters.VisualSprite != null);
        (ShowDivider.Value, ShowArrow.Value) = (parameters.ShowDivider && HasHeader.Value, parameters.ShowArrow);
        m_avatar.SiblingIndex = parameters.VisualPlacement == VisualPlacements.Left ? 0 : int.MaxValue;
        if (parameters.ThemeAsset is { } theme)
        {
            m_themer.ApplyTheme(theme);
        }
        // Written straight to the text as well as to the bindable, because the next line measures
        // the text itself.
        MessageString.Value = m_messageText.Content = parameters.Message;
        // With a maximum of 364, a message that wants 200 gets 200, and one that wants 500 gets
        // 364 and wraps.
        m_messageWidth.PreferredWidth = Math.Min(m_messageText.PreferredSize(0), parameters.MaximumWidth);
        // Follow reads the size of the body to place it, so the layout must be up to date before
        // that.
        LayoutPass.RebuildNow(Body);
        Follow();
        m_pop.Pop();
    }

    /// <summary>Lets the tool tip shrink and go; at once if that is wanted.</summary>
    public void Dismiss(bool immediate = false)
    {
        if (!m_isGoing)
        {
            // Set before the callback, so that a callback which dismisses again neither repeats
            // itself nor starts a second shrinking.
            m_isGoing = true;
            m_onDismissed?.Invoke();
            m_pop.OnUnpopFinished.AddListener(() => Destroy(SceneObject));
            m_pop.UnPop();
        }
        // Stands outside the check above, so an immediate call also cuts short a shrinking that
        // has already begun.
        if (immediate)
        {
            Destroy(SceneObject);
        }
    }

    public void OnPointerClick(PointerEventData eventData)
    {
        switch (m_parameters.DismissalType)
        {
            case DismissalTypes.TapToolTipToDismiss:
                Dismiss();
                break;
            case DismissalTypes.StaticBounce:
                m_pop.Pop();
                break;
        }
    }

    protected override void Update()
    {
        m_hideTimer += Time.UnscaledDelta;
        bool isOver = m_parameters.DismissalType == DismissalTypes.HideAfterDelay && m_hideTimer >= m_parameters.HideAfterSeconds;
        // Counts any key but the left mouse button, or the first touch once it is lifted.
        bool isPressed = IsPassing && Time.FrameNumber > m_shownIn && ((Engine.Input.AnyKeyDown && !Engine.Input.GetKeyDown(KeyCode.MouseLeft)) || Engine.Input.Touches is [{ Phase: TouchPhase.Ended }, ..]);
        // A target that is null or inactive ends the tool tip whatever its dismissal type, even a
        // static one.
        if (isOver || isPressed || m_parameters.Target is not { SceneObject.ActiveInHierarchy: true })
        {
            Dismiss();
        }
    }

    /// <summary>After lists have scrolled.</summary>
    protected override void LateUpdate() => Follow();

    private void Follow()
    {
        if (m_parameters.Target.OrNull() is not { } target)
        {
            return;
        }
        Rect place = target.ScreenRect;
        bool isSeen = m_parameters.TargetOutOfSafeAreaBehaviour == TargetBehaviours.DoNothing || IsSeen(target, place);
        // Only made transparent, not deactivated, so LateUpdate keeps running and can show it
        // again when the target scrolls back.
        m_group.Alpha = isSeen ? 1 : 0;
        if (!isSeen && m_parameters.TargetOutOfSafeAreaBehaviour == TargetBehaviours.DismissPermanentlyWhenOffscreen)
        {
            Dismiss(immediate: true);
        }
        if (place != m_placedFor)
        {
            m_placedFor = place;
            Place(place);
        }
    }

    /// <summary>What has been scrolled out of its list has no tool tip for now.</summary>
    private static bool IsSeen(RectTransform target, Rect place) =>
        target.GetComponentInParent<ScrollRect>() is not { } list || list.Viewport.ScreenRect.Contains(place.Centre);

    /// <summary>
    /// Works in screen pixels: unit turns canvas units into pixels, and least is the lowest centre
    /// that keeps bubble and padding inside the window. At unit 2, a bubble of 200 by 100 has half
    /// (200, 100) and least (248, 148).
    /// </summary>
    private void Place(Rect target)
    {
        float unit = Transform.Parent!.LossyScale.X;
        var window = new Rect(0, 0, Screen.Width, Screen.Height);
        Vector2 half = Body.Rect.Size * unit / 2, least = new Vector2(SafeAreaPadding * unit) + half, way = Turn(s_ways[(int)m_parameters.Placement]);
        Vector2 centre = Beside(way);
        // Changes sides only if the window pushes the bubble back towards its target and the
        // target lies past the window's middle on that side. In a window 1000 high at unit 1, a
        // bubble 100 high above a target 60 high at y 900 wants 1008 but may reach 926, so it goes
        // below, to 792.
        if (Vector2.Clamp(centre, least, window.Size - least) is var inside && Vector2.Dot(centre - inside, way) > 0 && Vector2.Dot(window.Centre - target.Centre, way) < 0)
        {
            way = -way;                                                     // there is more room on the other side
            centre = Beside(way);
        }
        // The offset comes after the choice of side and cannot alter it. The inner Max keeps the
        // upper bound from falling below the lower one when the bubble is larger than the window.
        centre = Vector2.Clamp(centre + (Turn(m_parameters.OffsetFromTarget) * unit), least, Vector2.Max(least, window.Size - least));
        Body.Position = new Vector3(centre, 0);
        PointArrow(way, (target.Centre - centre) / unit);

        Vector2 Beside(Vector2 way) => target.Centre + (way * ((target.Size / 2) + half + new Vector2(Gap * unit)));
    }

    private static Vector2 Turn(Vector2 way)
    {
        Vector3 turned = ReadingDirection.Turn(new Vector3(way, 0));
        return new Vector2(turned.X, turned.Y);
    }

    /// <summary>Lets the tail stick out towards the target, as near to its middle as the bubble reaches.</summary>
    private void PointArrow(Vector2 way, Vector2 target)
    {
        // The tail slides along one edge and is fixed across it. A bubble 200 wide has a reach of
        // 56, so a target 80 to the right puts the tail at 56; below a width of 88 the reach is
        // zero and the tail stays in the middle.
        bool isUpright = way.Y != 0;
        Vector2 half = Body.Rect.Size / 2, reach = Vector2.Max(half - new Vector2(Corner), default), along = Vector2.Clamp(target, -reach, reach);
        float beyond = (m_arrow.Rect.Height / 2) - 6;
        m_arrow.LocalPosition = new Vector3(isUpright ? along.X : -way.X * (half.X + beyond), isUpright ? -way.Y * (half.Y + beyond) : along.Y, 0);
        // Unturned, the tail points down, as a bubble above its target needs; 90 degrees turns it
        // to the right for a bubble on the left.
        m_arrow.LocalEulerAngles = new Vector3(0, 0, way.Y > 0 ? 0 : way.Y < 0 ? 180 : way.X < 0 ? 90 : -90);
    }
}
