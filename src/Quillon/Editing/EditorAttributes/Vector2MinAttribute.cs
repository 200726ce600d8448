/*
 * Raises each component to its minimum: with 0, (-2, 5) becomes (0, 5).
 */
namespace Quillon.Editing;

public sealed class Vector2MinAttribute(Vector2 minimum) : FieldAttribute
{
    public Vector2MinAttribute(float minimum) : this(new Vector2(minimum)) { }
    public Vector2 ClampValue(Vector2 value) => Vector2.MaxNumber(value, minimum);
}
