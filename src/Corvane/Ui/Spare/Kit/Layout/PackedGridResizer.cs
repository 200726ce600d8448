namespace Corvane.Ui.Kit;

/// <summary>Gives a grid cells so large that its rows and columns fill it, as far as the limits allow.</summary>
public sealed class PackedGridResizer : Component, ILayoutController
{
    private readonly int m_rows = 1;
    private readonly int m_columns = 1;
    private readonly float m_minWidth;
    private readonly float m_minHeight;
    private readonly float m_maxWidth = float.MaxValue;
    private readonly float m_maxHeight = float.MaxValue;
    private readonly bool m_squareCells;

    /// <summary>Comes before the grid places its cells.</summary>
    public void Arrange(int axis)
    {
        if (GetComponent<GridLayout>() is not { } grid)
        {
            return;
        }
        int active = 0;
        foreach (Transform child in Transform.Children)
        {
            active += child.SceneObject.ActiveSelf ? 1 : 0;
        }
        int columns = Math.Min(active, m_columns), rows = columns > 0 ? Math.Min(m_rows, (active + columns - 1) / columns) : 0;
        Vector2 room = ((RectTransform)Transform).Rect.Size - new Vector2(grid.Padding.X + grid.Padding.Z, grid.Padding.Y + grid.Padding.W);
        float width = GetSize(columns, grid.Spacing.X, room.X, m_minWidth, m_maxWidth);
        grid.CellSize = new Vector2(width, m_squareCells ? width : GetSize(rows, grid.Spacing.Y, room.Y, m_minHeight, m_maxHeight));
        grid.Columns = columns;
    }

    /// <summary>How long each of so many cells is. If they would be too small, there is room for one less.</summary>
    public static float GetSize(int count, float spacing, float size, float minimum, float maximum)
    {
        if (count < 1)
        {
            return Math.Clamp(size, minimum, maximum);
        }
        float each = (size - ((count - 1) * spacing)) / count;
        return each >= minimum || count == 1 ? Math.Min(each, maximum) : (size - ((count - 2) * spacing)) / (count - 1);
    }
}
