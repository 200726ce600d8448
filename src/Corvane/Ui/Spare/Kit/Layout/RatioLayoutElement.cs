namespace Corvane.Ui.Kit;

/// <summary>Lets an element in a column keep its shape: as high as follows from its width.</summary>
public sealed class RatioLayoutElement : Component, ILayoutElement
{
    /// <summary>Width by height.</summary>
    private readonly float m_aspectRatio = 1;

    public float PreferredSize(int axis) => axis == 1 ? ((RectTransform)Transform).Rect.Width / m_aspectRatio : -1;
}
