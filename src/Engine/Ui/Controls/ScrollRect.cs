namespace Engine;

/// <summary>
/// Moves a large content behind a window: by dragging, with momentum and elastic edges, by the wheel, or to what is selected.
/// </summary>
public class ScrollRect : Component, IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    /// <summary>After this time two thirds of the way back are done.</summary>
    private const float ElasticSeconds = 0.1f;
    private const float WheelUnits = 120;

    /// <summary>Units a second below which the content does not glide on.</summary>
    private const float SlowestGlide = 10;

    /// <summary>How willingly the content follows beyond an edge.</summary>
    private const float Elasticity = 0.55f;

    private Vector2 m_velocity;
    private Vector2 m_pulled;
    private Vector2 m_dragged;
    private Vector2? m_target;
    private ScrollMove? m_move;

    /// <summary>An element to be revealed, and when that was asked: it has no place yet if it was made in the same frame.</summary>
    private (RectTransform Element, float Margin, long Frame)? m_revealed;
    private Vector2 m_reported = new(float.NaN);

    /// <summary>What moves.</summary>
    public RectTransform Content { get; set; } = null!;

    /// <summary>The window in which the content is seen; this element itself unless another one is given.</summary>
    public RectTransform Viewport
    {
        get => field.OrNull() ?? (RectTransform)Transform;
        set;
    } = null!;

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    public MovementType MovementType { get; set; } = MovementType.Elastic;

    /// <summary>The share of its speed that the content keeps for a second after it was let go.</summary>
    public float Momentum { get; set; } = 0.12f;

    /// <summary>Shows how much is seen, and where; its parent is the whole way.</summary>
    public RectTransform? VerticalBar { get; set; }

    /// <summary>Comes after every move, with the new <see cref="NormalizedPosition"/>.</summary>
    public EngineEvent<Vector2> ValueChanged { get; } = new();

    /// <summary>Takes the wheel in place of this view, with the notches that it has turned towards the end.</summary>
    public Action<float>? WheelHandler { get; set; }

    /// <summary>Units a second, after the content was let go.</summary>
    public Vector2 Velocity
    {
        get => m_velocity;
        set => m_velocity = value;
    }

    /// <summary>Where the content hung when the drag began.</summary>
    public Vector2 ContentStartPosition { get; protected set; }

    /// <summary>0 where lines begin and at the lower end, 1 where lines end and at the upper one.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            (Vector2 least, Vector2 most) = Limits;
            Vector2 way = most - least, at = most - Place;
            return FromStart(new Vector2(way.X > 0.01f ? at.X / way.X : IsMirrored ? 1 : 0, way.Y > 0.01f ? at.Y / way.Y : 1));
        }
        set
        {
            StopMovement();
            Place = PlaceAt(value);
        }
    }

    public bool IsDragging { get; private set; }

    /// <summary>How far the content is pulled beyond an edge, to be taken back when it is let go.</summary>
    public Vector2 Overpull => Place - Bound(Place);

    /// <summary>Whether a timed move is under way.</summary>
    public bool IsMoving => m_move is not null;

    /// <summary>Where the content's lower left corner is, seen from the window's.</summary>
    internal Vector2 Place
    {
        get => ToWindow(Content.Rect.Min);
        set => Content.AnchoredPosition += ToAnchors(value - Place);
    }

    /// <summary>Lines begin at the right, and so does the content.</summary>
    internal bool IsMirrored => Content.IsMirrored;

    /// <summary>The least and greatest place at which the content still fills the window. A small one hangs at the top, where lines begin.</summary>
    private (Vector2 Least, Vector2 Most) Limits
    {
        get
        {
            Vector2 room = Viewport.Rect.Size - (Content.Rect.Size * new Vector2(Content.LocalScale.X, Content.LocalScale.Y));
            return IsMirrored
                ? (room, Vector2.Max(default, room))
                : (new Vector2(Math.Min(0, room.X), room.Y), new Vector2(0, Math.Max(0, room.Y)));
        }
    }

    public void StopMovement() => (m_velocity, m_target, m_move, m_revealed) = (default, null, null, null);

    /// <summary>Moves the content to a <see cref="NormalizedPosition"/>, unless the player takes hold of it before.</summary>
    /// <param name="position">Where it goes.</param>
    /// <param name="seconds">How long that takes; none at all moves it at once.</param>
    /// <param name="ease">Makes the share of the way out of the share of the time.</param>
    /// <param name="onDone">Comes when it has arrived.</param>
    public void MoveTo(Vector2 position, float seconds, Func<float, float>? ease = null, Action? onDone = null) =>
        Move(new ScrollMove(Place, PlaceAt(position), seconds, ease) { OnDone = onDone });

    /// <summary>Moves the content at once; a drag, a glide and the speed go on from there.</summary>
    public void ShiftContent(Vector2 way)
    {
        Content.AnchoredPosition += ToAnchors(way);
        ContentStartPosition += ToAnchors(way);
        m_dragged += way;
        m_target += way;
        m_move?.Shift(way);
    }

    internal void Move(ScrollMove move)
    {
        StopMovement();
        m_move = move;
        if (move.Seconds <= 0)
        {
            Advance(move, 0);
        }
    }

    /// <summary>Whether the content moves by itself, faster than so many units a second.</summary>
    internal bool IsGliding(float speed) => m_revealed is not null || m_target is not null || m_move is not null || m_velocity.LengthSquared() > speed * speed;

    /// <summary>Moves the content until an element in it is wholly seen, with some room around it.</summary>
    public void Reveal(RectTransform element, float margin = 24) => m_revealed = (element, margin, Time.FrameNumber);

    public virtual void OnInitializePotentialDrag(PointerEventData eventData) => StopMovement();

    public virtual void OnBeginDrag(PointerEventData eventData)
    {
        StopMovement();
        (IsDragging, m_pulled, m_dragged) = (true, default, Place);
        ContentStartPosition = Content.AnchoredPosition;
    }

    public virtual void OnDrag(PointerEventData eventData)
    {
        if (!IsDragging)
        {
            return;
        }
        m_pulled += Free(eventData.Delta / Viewport.PixelsPerUnit);
        Vector2 pulledTo = Place + m_pulled + ToAnchors(ContentStartPosition - Content.AnchoredPosition), inside = Bound(pulledTo);
        Place = MovementType == MovementType.Clamped ? inside : inside + Stretch(pulledTo - inside);
    }

    public virtual void OnEndDrag(PointerEventData eventData) => IsDragging = false;

    public virtual void OnScroll(PointerEventData eventData)
    {
        if (WheelHandler is { } handler)
        {
            float across = Horizontal ? ToAnchors(eventData.ScrollDelta).X : 0;
            handler(across - eventData.ScrollDelta.Y);
            return;
        }
        Vector2 from = m_target ?? Place;
        var way = new Vector2(eventData.ScrollDelta.X, -eventData.ScrollDelta.Y);
        way = Horizontal && !Vertical && way.X == 0 ? ToAnchors(new Vector2(-way.Y, 0)) : way;
        StopMovement();
        m_target = Bound(from + Free(way * WheelUnits));
    }

    protected internal override void LateUpdate()
    {
        float seconds = Time.UnscaledDelta;
        if (seconds <= 0 || Content.OrNull() is null)
        {
            return;
        }
        if (m_revealed is { } revealed && revealed.Frame < Time.FrameNumber)
        {
            m_revealed = null;
            GlideTo(revealed.Element, revealed.Margin);
        }
        if (IsDragging)
        {
            Vector2 place = Place;
            m_velocity = Vector2.Lerp(m_velocity, (place - m_dragged) / seconds, 0.4f);
            m_dragged = place;
        }
        else if (m_move is { } move)
        {
            Advance(move, seconds);
        }
        else
        {
            Glide(seconds);
        }
        ShowBar();
        Vector2 position = NormalizedPosition;
        if (position != m_reported)
        {
            m_reported = position;
            ValueChanged.Invoke(position);
        }
    }

    /// <summary>A hidden view hears no finger lift.</summary>
    protected internal override void OnDisable() => IsDragging = false;

    private void Advance(ScrollMove move, float seconds)
    {
        bool hasArrived = move.Advance(seconds);
        Place = move.Place;
        if (hasArrived)
        {
            m_move = null;
        }
        move.Report(hasArrived);
    }

    private void GlideTo(RectTransform element, float margin)
    {
        if (element == null || IsDragging)
        {
            return;
        }
        Vector2 low = ToWindow(element, element.Rect.Min) - new Vector2(margin), high = ToWindow(element, element.Rect.Max) + new Vector2(margin);
        Vector2 hidden = Vector2.Max(high - Viewport.Rect.Size, default) + Vector2.Min(low, default);
        if (hidden != default)
        {
            StopMovement();
            m_target = Bound(Place - hidden);
        }
    }

    /// <summary>Goes on with the momentum, back from beyond an edge, or to where it was sent.</summary>
    private void Glide(float seconds)
    {
        Vector2 place = Place, goal = m_target ?? Bound(place);
        if (Vector2.DistanceSquared(place, goal) > 0.01f)
        {
            Vector2 next = goal + ((place - goal) * MathF.Exp(-seconds / ElasticSeconds));
            Place = Vector2.DistanceSquared(next, goal) < 0.05f ? goal : next;
            m_velocity = default;
            return;
        }
        m_target = null;
        m_velocity = m_velocity.LengthSquared() > SlowestGlide * SlowestGlide ? m_velocity * MathF.Pow(Momentum, seconds) : default;
        if (m_velocity != default)
        {
            Place = place + (m_velocity * seconds);
        }
    }

    private Vector2 PlaceAt(Vector2 position)
    {
        (Vector2 least, Vector2 most) = Limits;
        return most - ((most - least) * FromStart(position));
    }

    private Vector2 Bound(Vector2 place)
    {
        (Vector2 least, Vector2 most) = Limits;
        return MovementType == MovementType.Unrestricted ? place : Vector2.Clamp(place, least, most);
    }

    private void ShowBar()
    {
        if (VerticalBar.OrNull() is not { } bar)
        {
            return;
        }
        float shown = Maths.Clamp01(Viewport.Rect.Height / Math.Max(1, Content.Rect.Height)), start = (1 - shown) * Maths.Clamp01(NormalizedPosition.Y);
        bar.SceneObject.SetActive(shown < 1);
        (bar.AnchorMin, bar.AnchorMax) = (new Vector2(0, start), new Vector2(1, start + shown));
    }

    /// <summary>Beyond an edge the content follows less and less.</summary>
    private Vector2 Stretch(Vector2 beyond)
    {
        Vector2 size = Viewport.Rect.Size;
        return new Vector2(Along(beyond.X, size.X), Along(beyond.Y, size.Y));

        static float Along(float way, float room) => Math.Sign(way) * room * (1 - (1 / ((Math.Abs(way) * Elasticity / Math.Max(1, room)) + 1)));
    }

    /// <summary>Anchored places count from where lines begin; the same turns them back.</summary>
    private Vector2 ToAnchors(Vector2 way) => IsMirrored ? way with { X = -way.X } : way;

    private Vector2 FromStart(Vector2 share) => IsMirrored ? share with { X = 1 - share.X } : share;

    private Vector2 Free(Vector2 way) => new(Horizontal ? way.X : 0, Vertical ? way.Y : 0);

    private Vector2 ToWindow(Vector2 inContent) => ToWindow(Content, inContent);

    private Vector2 ToWindow(RectTransform from, Vector2 point)
    {
        Vector3 place = Viewport.InverseTransformPoint(from.TransformPoint(new Vector3(point, 0)));
        return new Vector2(place.X, place.Y) - Viewport.Rect.Min;
    }
}
