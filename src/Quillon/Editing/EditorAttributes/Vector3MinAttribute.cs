/*
 * Raises each component to its minimum: with 1, (0, 1, 4) becomes (1, 1, 4).
 */
namespace Quillon.Editing;

public sealed class Vector3MinAttribute(Vector3 minimum) : FieldAttribute
{
    public Vector3MinAttribute(float minimum) : this(new Vector3(minimum)) { }
    public Vector3 ClampValue(Vector3 value) => Vector3.MaxNumber(value, minimum);
}
