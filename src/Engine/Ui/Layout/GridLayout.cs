namespace Engine;

/// <summary>Places elements of one size in rows, as many in each as fit.</summary>
public class GridLayout : LayoutGroup
{
    public Vector2 CellSize { get; set; } = new(100);

    public Vector2 Spacing { get; set; }

    /// <summary>Elements in a row; 0 for as many as fit.</summary>
    public int Columns { get; set; }

    private int ColumnCount => Columns > 0 ? Columns : Math.Max(1, (int)((Element.Rect.Width - PaddingOf(0) + Spacing.X + 0.01f) / (CellSize.X + Spacing.X)));

    public override float PreferredSize(int axis)
    {
        int columns = ColumnCount, count = LayoutChildren.Count, cells = axis == 0 ? Math.Min(columns, count) : (count + columns - 1) / columns;
        return PaddingOf(axis) + Math.Max(0, (cells * (CellSize[axis] + Spacing[axis])) - Spacing[axis]);
    }

    public override void Arrange(int axis)
    {
        int columns = ColumnCount, i = 0;
        float left = Element.Rect.Size[axis] - PreferredSize(axis);
        float start = axis == 0 ? Padding.X + (left * Alignment.X) : Padding.W + (left * (1 - Alignment.Y));
        foreach (RectTransform child in LayoutChildren)
        {
            int cell = axis == 0 ? i % columns : i / columns;
            Place(child, axis, start + (cell * (CellSize[axis] + Spacing[axis])), CellSize[axis]);
            i++;
        }
    }
}
