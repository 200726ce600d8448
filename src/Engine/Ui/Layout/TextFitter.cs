namespace Engine;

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
