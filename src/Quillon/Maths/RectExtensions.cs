namespace Quillon;

/// <summary>What rectangles lack. Their top is where y is least, as on a screen whose y grows downwards.</summary>
public static class RectExtensions
{
    public static Vector2 TopLeft(this Rect rect) => rect.Min;

    public static Vector2 TopRight(this Rect rect) => new(rect.Max.X, rect.Y);

    public static Vector2 BtmLeft(this Rect rect) => new(rect.X, rect.Max.Y);

    public static Vector2 BtmRight(this Rect rect) => rect.Max;

    /// <summary>Whether another rectangle lies inside; it may touch the lower edges, but not the upper ones.</summary>
    public static bool Contains(this Rect a, Rect b) => a.Contains(b.Min) && a.Contains(b.Max);

    /// <summary>Whether two rectangles overlap; those of negative size do so only when they may be turned round.</summary>
    public static bool ContainsPartial(this Rect a, Rect b, bool allowInverse = false) => allowInverse ? a.Absolute().Overlaps(b.Absolute()) : a.Overlaps(b);

    /// <summary>The same area without negative sizes.</summary>
    public static Rect Absolute(this Rect rect) => Rect.Between(Vector2.Min(rect.Min, rect.Max), Vector2.Max(rect.Min, rect.Max));

    /// <summary>Larger or smaller about the same centre.</summary>
    public static Rect Scale(this Rect rect, float factor) => rect.Scale(rect.Size * (factor - 1));

    public static Rect ScaleInverse(this Rect rect, float factor) => rect.Scale(1 / factor);

    /// <summary>So much wider and higher about the same centre.</summary>
    public static Rect Scale(this Rect rect, Vector2 increment) => Rect.Between(rect.Min - (increment / 2), rect.Max + (increment / 2));

    public static Vector2 ClampToEdge(this Rect rect, Vector2 point) => Vector2.Min(Vector2.Max(point, rect.Min), rect.Max);

    /// <summary>Where the way from start to end leaves the rectangle, or the end.</summary>
    public static Vector2 ProjectToEdge(this Rect rect, Vector2 start, Vector2 end)
    {
        for (int axis = 0; axis < 2; axis++)
        {
            end = ProjectToEdge(rect.Min[axis], start, end, axis);
            end = ProjectToEdge(rect.Max[axis], start, end, axis);
        }
        return end;
    }

    /// <summary>Where the way from start to end crosses a line on which one component has a value, or the end.</summary>
    public static Vector2 ProjectToEdge(float edge, Vector2 start, Vector2 end, int index)
    {
        float share = (edge - start[index]) / (end[index] - start[index]);
        return share is > 0 and < 1 ? start + ((end - start) * share) : end;
    }
}
