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
