namespace Engine;

/// <summary>Places the elements below it. What it wants to be large itself follows from them.</summary>
public abstract class LayoutGroup : Component, ILayoutElement, ILayoutController
{
    private readonly List<RectTransform> m_children = [];

    /// <summary>Room at the left, bottom, right and top.</summary>
    public Vector4 Padding { get; set; }

    /// <summary>Where the elements stand when there is room left: 0 is left and bottom, 1 right and top.</summary>
    public Vector2 Alignment { get; set; } = new(0, 1);

    /// <summary>Places the last element first; what lies above what stays as it is.</summary>
    public bool IsReversed { get; set; }

    protected RectTransform Element => (RectTransform)Transform;

    /// <summary>The active elements that take part, in their order.</summary>
    protected ListView<RectTransform> LayoutChildren
    {
        get
        {
            m_children.Clear();
            foreach (Transform child in Transform.Children)
            {
                if (child is RectTransform element && child.SceneObject.ActiveSelf && child.SceneObject.GetComponent<LayoutElement>() is not { IgnoreLayout: true })
                {
                    m_children.Add(element);
                }
            }
            if (IsReversed)
            {
                m_children.Reverse();
            }
            return new ListView<RectTransform>(m_children);
        }
    }

    public abstract float PreferredSize(int axis);

    public abstract void Arrange(int axis);

    protected internal override void OnEnable() => MarkDirty();

    protected internal override void OnDisable() => MarkDirty();

    protected internal override void OnResized() => MarkDirty();

    protected void MarkDirty() => LayoutPass.Mark(Element);

    /// <summary>Padding on both sides of an axis.</summary>
    protected float PaddingOf(int axis) => axis == 0 ? Padding.X + Padding.Z : Padding.Y + Padding.W;

    /// <summary>Puts an element so far from the left or upper edge, with this size.</summary>
    protected internal static void Place(RectTransform child, int axis, float distance, float size)
    {
        (Vector2 min, Vector2 max, Vector2 delta, Vector2 position) = (child.AnchorMin, child.AnchorMax, child.SizeDelta, child.AnchoredPosition);
        min[axis] = max[axis] = axis;                                       // the left edge, and the upper one
        delta[axis] = size;
        position[axis] = axis == 0 ? distance + (child.Pivot.X * size) : -distance - ((1 - child.Pivot.Y) * size);
        child.Place(new RectPlacement(min, max, child.Pivot, delta, position));
    }
}
