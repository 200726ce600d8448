namespace Corvane.Ui.Kit;

/// <summary>Puts as many cells into each row of a grid as keeps their width within limits. They keep their shape.</summary>
public sealed class FlexibleGrid : Component, ILayoutController
{
    private readonly int m_desiredCellsPerRow = 1;
    private readonly int m_minimumXValue;
    private readonly int m_maximumXValue = 1;
    private float m_cellSizeRatio;

    /// <summary>Comes before the grid places its cells.</summary>
    public void Arrange(int axis)
    {
        float room = ((RectTransform)Transform).Rect.Width;
        if (axis == 0 && room > 0 && GetComponent<GridLayout>() is { } grid)
        {
            m_cellSizeRatio = m_cellSizeRatio > 0 ? m_cellSizeRatio : grid.CellSize.X / grid.CellSize.Y;
            float width = WidthFor(room - grid.Padding.X - grid.Padding.Z, grid.Spacing.X);
            grid.CellSize = new Vector2(width, width / m_cellSizeRatio);
        }
    }

    private float WidthFor(float room, float spacing)
    {
        int count = Math.Max(1, m_desiredCellsPerRow), most = Math.Max(1, (int)((room + spacing) / Math.Max(1, m_minimumXValue + spacing)));
        while (count < most && Width() >= m_maximumXValue)
        {
            count++;
        }
        count = Math.Min(count, most);
        return Width();

        float Width() => (room - (spacing * (count - 1))) / count;
    }
}
