/*
 * Clamps each of four components, first to the minimum, then to the maximum, which wins if they
 * cross.
 */
namespace Quillon.Editing;

public sealed class Vector4RangeAttribute(Vector4 minimum, Vector4 maximum) : FieldAttribute
{
    public Vector4RangeAttribute(float minimum, float maximum) : this(new Vector4(minimum), new Vector4(maximum)) { }
    public Vector4 ClampValue(Vector4 value) => Vector4.Min(Vector4.MaxNumber(value, minimum), maximum);
}
