/*
 * Clamps each component between two limits, the upper one last; NaN becomes the minimum.
 */
namespace Quillon.Editing;

public sealed class Vector2RangeAttribute(Vector2 minimum, Vector2 maximum) : FieldAttribute
{
    public Vector2RangeAttribute(float minimum, float maximum) : this(new Vector2(minimum), new Vector2(maximum)) { }
    public Vector2 ClampValue(Vector2 value) => Vector2.Min(Vector2.MaxNumber(value, minimum), maximum);
}
