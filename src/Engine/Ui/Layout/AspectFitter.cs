namespace Engine;

/// <summary>Keeps the proportions of its element: as large as fits its parent, or so large that it covers it.</summary>
public sealed class AspectFitter : Component, ILayoutController
{
    /// <summary>Width by height.</summary>
    public float AspectRatio { get; set; } = 1;

    /// <summary>Covers the parent and may stand out; otherwise it fits into it.</summary>
    public bool Covers { get; set; }

    public void Arrange(int axis)
    {
        if (axis == 0 && Transform.Parent is RectTransform parent)
        {
            Vector2 room = parent.Rect.Size;
            bool byWidth = room.X / AspectRatio < room.Y != Covers;
            ((RectTransform)Transform).SetSize(byWidth ? new Vector2(room.X, room.X / AspectRatio) : new Vector2(room.Y * AspectRatio, room.Y));
        }
    }

    protected internal override void OnEnable()
    {
        if (Transform.Parent is RectTransform parent)
        {
            parent.Resized += Mark;
        }
        Mark();
    }

    protected internal override void OnDisable()
    {
        if (Transform.Parent is RectTransform parent)
        {
            parent.Resized -= Mark;
        }
    }

    private void Mark() => LayoutPass.Mark((RectTransform)Transform);
}
