/*
 * Picks the larger signed component, so (-5, 2) gives 2.
 */
namespace Quillon;

public static class Vector2IntExtensions
{
    public static int MaxComponent(this Vector2Int v) => Math.Max(v.X, v.Y);
}
