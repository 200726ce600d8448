namespace Engine;

/// <summary>Says in a layout group how large its element is to be, whatever it shows.</summary>
public sealed class LayoutElement : Component, ILayoutElement
{
    /// <summary>Negative for as large as the content.</summary>
    public float PreferredWidth { get; set; } = -1;

    public float PreferredHeight { get; set; } = -1;

    /// <summary>The share that the element takes of the room that is left over.</summary>
    public float Flexible { get; set; }

    /// <summary>The element becomes narrower, or lower, where a row or column has no room for all.</summary>
    public bool GivesWay { get; set; }

    /// <summary>Groups leave the element where it is.</summary>
    public bool IgnoreLayout { get; set; }

    public float PreferredSize(int axis) => axis == 0 ? PreferredWidth : PreferredHeight;

    protected internal override void OnEnable() => LayoutPass.Mark((RectTransform)Transform);

    protected internal override void OnDisable() => LayoutPass.Mark((RectTransform)Transform);
}
