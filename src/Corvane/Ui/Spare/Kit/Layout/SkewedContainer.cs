namespace Corvane.Ui.Kit;

/// <summary>Gives its elements the room that a leaning shape has all along its height, or its width.</summary>
public sealed class SkewedContainer : LayoutGroup
{
    private readonly Vector2 m_skewAmount;
    private readonly SkewClamp m_clampToSide;

    /// <summary>The shape has its size from elsewhere.</summary>
    public override float PreferredSize(int axis) => 0;

    public override void Arrange(int axis)
    {
        if (m_skewAmount[axis] == 0)
        {
            return;
        }
        (SkewClamp first, SkewClamp last) = axis == 0 ? (SkewClamp.Left, SkewClamp.Right) : (SkewClamp.Top, SkewClamp.Bottom);
        float lean = Element.Rect.Size[1 - axis] * m_skewAmount[axis] / 2;
        float start = m_clampToSide.HasFlag(first) ? 0 : lean, end = m_clampToSide.HasFlag(last) ? 0 : lean;
        foreach (RectTransform child in LayoutChildren)
        {
            Place(child, axis, start, Element.Rect.Size[axis] - start - end);
        }
    }
}
