/*
 * Clamps each component between two limits: with 0 and 1, (-1, 0.5, 3) becomes (0, 0.5, 1).
 */
namespace Quillon.Editing;

public sealed class Vector3RangeAttribute(Vector3 minimum, Vector3 maximum) : FieldAttribute
{
    public Vector3RangeAttribute(float minimum, float maximum) : this(new Vector3(minimum), new Vector3(maximum)) { }
    public Vector3 ClampValue(Vector3 value) => Vector3.Min(Vector3.MaxNumber(value, minimum), maximum);
}
