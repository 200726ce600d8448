namespace Engine;

/// <summary>Makes its element as large as what it holds.</summary>
public sealed class ContentFitter : Component, ILayoutController
{
    public bool FitWidth { get; set; }

    public bool FitHeight { get; set; } = true;

    public void Arrange(int axis)
    {
        var element = (RectTransform)Transform;
        if (axis == 0 ? FitWidth : FitHeight)
        {
            Vector2 size = element.Rect.Size;
            size[axis] = LayoutPass.PreferredSize(element, axis);
            element.SetSize(size);
        }
    }

    protected internal override void OnEnable() => LayoutPass.Mark((RectTransform)Transform);
}

/// <summary>Makes its element as wide as a text in it needs, with room beside the text.</summary>
public sealed class TextFitter : Component, ILayoutElement, ILayoutController
{
    public Text Text { get; set; } = null!;

    /// <summary>What is left of the text and right of it together.</summary>
    public float Room { get; set; }

    public float PreferredSize(int axis) => axis == 0 ? Text.PreferredSize(0) + Room : -1;

    public void Arrange(int axis)
    {
        if (axis == 0)
        {
            var element = (RectTransform)Transform;
            element.SetSize(element.Rect.Size with { X = PreferredSize(0) });
        }
    }

    protected internal override void OnEnable() => LayoutPass.Mark((RectTransform)Transform);
}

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
