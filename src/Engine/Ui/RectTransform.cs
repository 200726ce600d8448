namespace Engine;

/// <summary>
/// The place of an interface element: a rectangle that hangs on its parent's. The anchors are two points of the parent, as shares of its
/// size; the element keeps its distance from them when the parent changes.
/// </summary>
public sealed class RectTransform : Transform
{
    private Vector2 m_anchorMin = new(0.5f);
    private Vector2 m_anchorMax = new(0.5f);
    private Vector2 m_pivot = new(0.5f);
    private Vector2 m_anchoredPosition;
    private Vector2 m_sizeDelta = new(100);
    private Vector2 m_size;
    private bool m_isPlacing;
    private bool m_isTurned;

    /// <summary>Comes when the rectangle has another size, or was turned round; its own components are told by <see cref="Component.OnResized"/>.</summary>
    public event Action? Resized;

    /// <summary>The lower left anchor, as a share of the parent.</summary>
    public Vector2 AnchorMin
    {
        get => m_anchorMin;
        set => Change(ref m_anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => m_anchorMax;
        set => Change(ref m_anchorMax, value);
    }

    /// <summary>The point of the rectangle about which it turns and grows, as a share of its size.</summary>
    public Vector2 Pivot
    {
        get => m_pivot;
        set => Change(ref m_pivot, value);
    }

    /// <summary>Where the pivot is, seen from the same point between the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => m_anchoredPosition;
        set => Change(ref m_anchoredPosition, value);
    }

    /// <summary>How much larger the rectangle is than the space between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => m_sizeDelta;
        set => Change(ref m_sizeDelta, value);
    }

    /// <summary>How far the lower left corner is from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => m_anchoredPosition - (m_sizeDelta * m_pivot);
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>How far the upper right corner is from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => m_anchoredPosition + (m_sizeDelta * (Vector2.One - m_pivot));
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>The rectangle in its own space, in which the pivot is zero.</summary>
    public Rect Rect => new(-(IsMirrored ? 1 - m_pivot.X : m_pivot.X) * m_size.X, -m_pivot.Y * m_size.Y, m_size.X, m_size.Y);

    /// <summary>The element stands as far from the right as its anchors and position say from the left, and all in it likewise.</summary>
    public bool IsMirrored { get; private set; }

    /// <summary>The box around the rectangle in the world, which is in pixels from the lower left on canvases over the picture.</summary>
    public Rect ScreenRect
    {
        get
        {
            Matrix4x4 place = LocalToWorld;
            var centre = Vector2.Transform(Rect.Centre, place);
            Vector2 half = new Vector2(
                (Math.Abs(place.M11) * m_size.X) + (Math.Abs(place.M21) * m_size.Y), (Math.Abs(place.M12) * m_size.X) + (Math.Abs(place.M22) * m_size.Y)) / 2;
            return Rect.Between(centre - half, centre + half);
        }
    }

    /// <summary>The canvas that shows the element, or null.</summary>
    internal Canvas? Canvas { get; private set; }

    private Vector2 ParentSize => (Parent as RectTransform)?.m_size ?? default;

    /// <summary>The point between the anchors on which the pivot hangs, in the parent's space.</summary>
    private Vector2 Hook
    {
        get
        {
            Vector2 share = m_anchorMin + ((m_anchorMax - m_anchorMin) * m_pivot);
            return ((Parent as RectTransform)?.Rect.Min ?? default) + (ParentSize * (IsMirrored ? new Vector2(1 - share.X, share.Y) : share));
        }
    }

    /// <summary>How many pixels one of the element's units has.</summary>
    public float PixelsPerUnit => Canvas is { IsInWorld: true } canvas ? LossyScale.X / canvas.Root.LossyScale.X * canvas.ScaleFactor : LossyScale.X;

    /// <summary>The place in the element's own space that is seen at a pixel.</summary>
    public Vector2 FromScreen(Vector2 pixel)
    {
        Vector3 local = InverseTransformPoint(Canvas?.PointAt(pixel) ?? new Vector3(pixel, 0));
        return new Vector2(local.X, local.Y);
    }

    /// <summary>Turns the element round with all that is in it, now and later, for readers who begin at the right.</summary>
    public void Mirror(bool isMirrored)
    {
        m_isTurned = isMirrored;
        FollowParent();
    }

    /// <summary>Gives the rectangle a size, wherever the anchors are.</summary>
    public void SetSize(Vector2 size) => SizeDelta = size - (ParentSize * (m_anchorMax - m_anchorMin));

    /// <summary>Hangs the element as a scene file says, such as "bottom 320x96 0,48" or "fill".</summary>
    public void Place(RectPlacement placement)
    {
        (m_anchorMin, m_anchorMax, m_pivot) = (placement.AnchorMin, placement.AnchorMax, placement.Pivot);
        (m_anchoredPosition, m_sizeDelta) = (placement.Position, placement.SizeDelta);
        Refresh();
    }

    /// <summary>Finds out anew which canvas shows the element and all below it.</summary>
    internal void FindCanvas()
    {
        Canvas?.SetDirty();
        Canvas = SceneObject.GetComponentInParent<Canvas>(includeInactive: true);
        Canvas?.SetDirty();
        foreach (Transform child in Children)
        {
            (child as RectTransform)?.FindCanvas();
        }
    }

    /// <summary>Works out size and place from the parent's; elements below follow when the size has changed.</summary>
    internal void Refresh()
    {
        Vector2 parent = ParentSize, size = (parent * (m_anchorMax - m_anchorMin)) + m_sizeDelta;
        m_isPlacing = true;
        LocalPosition = new Vector3(Hook + Turned(m_anchoredPosition), LocalPosition.Z);
        m_isPlacing = false;
        Canvas?.SetDirty();
        if (size == m_size)
        {
            return;
        }
        m_size = size;
        foreach (Transform child in Children)
        {
            (child as RectTransform)?.Refresh();
        }
        TellOfSize();
    }

    protected internal override void OnEnable()
    {
        FollowParent();
        Refresh();
        FindCanvas();
        LayoutPass.Mark(this);
    }

    protected override void OnParentChanged()
    {
        FollowParent();
        Refresh();
        FindCanvas();
    }

    protected internal override void OnDisable() => LayoutPass.Mark(this);

    protected override void OnChildrenChanged()
    {
        Canvas?.SetDirty();
        LayoutPass.Mark(this);
    }

    /// <summary>A canvas in the world moves as a whole: only what moves within it changes its mesh.</summary>
    protected override void OnMoved(bool byItself)
    {
        if (Canvas is { } canvas && (!canvas.IsInWorld || (byItself && !ReferenceEquals(canvas.Root, this))))
        {
            canvas.SetDirty();
        }
    }

    /// <summary>Somebody moved the element itself: its distance from the anchors is another one now.</summary>
    protected override void OnLocalPositionSet()
    {
        if (!m_isPlacing)
        {
            m_anchoredPosition = Turned(new Vector2(LocalPosition.X, LocalPosition.Y) - Hook);
        }
    }

    private void SetOffsets(Vector2 min, Vector2 max)
    {
        (m_sizeDelta, m_anchoredPosition) = (max - min, min + ((max - min) * m_pivot));
        Refresh();
    }

    /// <summary>An element is turned round by itself, or with what it is in.</summary>
    private void FollowParent()
    {
        bool isMirrored = m_isTurned || Parent is RectTransform { IsMirrored: true };
        if (IsMirrored != isMirrored)
        {
            IsMirrored = isMirrored;
            Refresh();
            foreach (Transform child in Children)
            {
                (child as RectTransform)?.FollowParent();
            }
            TellOfSize();
        }
    }

    /// <summary>What is drawn in the rectangle has to be drawn anew.</summary>
    private void TellOfSize()
    {
        foreach (Component component in SceneObject.Components)
        {
            if (component.IsActiveAndEnabled)
            {
                World.Run(component, static told => told.OnResized(), nameof(OnResized));
            }
        }
        Listeners.Call(Resized);
    }

    private Vector2 Turned(Vector2 way) => IsMirrored ? new Vector2(-way.X, way.Y) : way;

    private void Change(ref Vector2 member, Vector2 value)
    {
        if (member != value)
        {
            member = value;
            Refresh();
        }
    }
}
